/*
 * Hands out newly arrived invitations once and supplies the translated messages for failed
 * answers.
 */
#include "feature/contacts/domain/contact_invitations.h"

#include <QCoreApplication>

QList<ContactInvitation> ContactInvitations::takeArrived() const
{
    QList<ContactInvitation> taken = arrived.value();
    m_arrived.set({});
    // With A and B arrived but only B still pending, this returns B, and A is dropped for good.
    taken.removeIf([&](const auto& invitation) { return !pending.value().contains(invitation); });
    return taken;
}

std::optional<QString> InvitationAcceptFailure::message() const
{
    return QCoreApplication::translate("ContactInvitations", "Failed to approve invitation");
}

std::optional<QString> InvitationRejectFailure::message() const
{
    return QCoreApplication::translate("ContactInvitations", "Failed to delete invitation");
}
