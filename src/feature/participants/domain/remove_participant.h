#pragma once

#include "feature/contacts/domain/contact_directory.h"
#include "feature/conversations/domain/conference_membership.h"

#include <QtQml/qqmlregistration.h>

namespace ParticipantRemovalKind {
Q_NAMESPACE
QML_ELEMENT

enum Type {
    None,
    UserAdminRemoveGroup, // closes the group for all members
    UserAdminRemoveParticipant,
    UserSelfRemove,
};
Q_ENUM_NS(Type)
} // namespace ParticipantRemovalKind

struct ParticipantRemoval {
    Interlocutor group;
    ParticipantRemovalKind::Type kind = ParticipantRemovalKind::None;
    QString participant; // only for UserAdminRemoveParticipant
};

// Removes a participant from a group conversation, or closes the group. `note` is sent to the group
// first, so that the removed person can read it, and the removal waits for the server's reply.
struct RemoveParticipantUseCase {
    ConferenceMembership membership;
    std::shared_ptr<ContactDirectory> contacts;

    Task<ApiResult<>> operator()(
        this RemoveParticipantUseCase self, ParticipantRemoval removal, QString note);
};
