#include "feature/contacts/domain/contact_invitations.h"

#include <QCoreApplication>

std::optional<QString> InvitationAcceptFailure::message() const
{
    return QCoreApplication::translate("ContactInvitations", "Failed to approve invitation");
}

std::optional<QString> InvitationRejectFailure::message() const
{
    return QCoreApplication::translate("ContactInvitations", "Failed to delete invitation");
}
