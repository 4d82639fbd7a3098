#pragma once

#include "feature/contacts/domain/contact_directory.h"
#include "feature/conversations/domain/conference_membership.h"

#include <QtQml/qqmlregistration.h>

namespace ParticipantRemovalKind {
Q_NAMESPACE
QML_ELEMENT

enum Type {
    None,
    UserAdminRemoveGroup, // closes it for everybody
    UserAdminRemoveParticipant,
    UserSelfRemove,
};
Q_ENUM_NS(Type)
} // namespace ParticipantRemovalKind

struct ParticipantRemoval {
    Interlocutor group;
    ParticipantRemovalKind::Type kind = ParticipantRemovalKind::None;
    QString participant; // the number of who is removed by somebody else
};

// Ends somebody's time in a group conversation, or the group's. The note tells the group of it and
// goes first, so that the person reads it too; nothing follows before the server has answered it.
struct RemoveParticipantUseCase {
    ConferenceMembership membership;
    std::shared_ptr<ContactDirectory> contacts;

    Task<ApiResult<>> operator()(
        this RemoveParticipantUseCase self, ParticipantRemoval removal, QString note);
};
