/*
 * Checks the group's id, posts the note and then makes the one membership call that fits the kind
 * of removal. An invalid id or a failed note ends the work before anything is removed.
 */
#include "feature/participants/domain/remove_participant.h"

#include "core/messaging/protocol/hex_id.h"

// The use case and its arguments are taken by value, so the coroutine owns them while it waits,
// even if the caller's objects are gone by then.
Task<ApiResult<>> RemoveParticipantUseCase::operator()(
    this RemoveParticipantUseCase self, ParticipantRemoval removal, QString note)
{
    const auto id = parseHexId(removal.group.id);
    if (!id)
        co_return ConferenceActionFailure();
    const ApiResult<> noted = co_await self.membership.postMembershipSystemText(*id, note);
    if (!noted)
        co_return noted;

    switch (removal.kind) {
    case ParticipantRemovalKind::UserAdminRemoveGroup:
        co_return co_await self.membership.closeGroupConversation(*id);
    case ParticipantRemovalKind::UserAdminRemoveParticipant:
        co_return co_await self.membership.kickFromGroupConversation(*id,
            removal.participant.toUInt(), QStringLiteral("remove user ") + removal.participant);
    case ParticipantRemovalKind::UserSelfRemove:
        // A group that is found in the contacts is left through a call of its own.
        if (self.contacts->find(removal.group))
            co_return co_await self.membership.leaveSavedGroupConversation(*id);
        co_return co_await self.membership.leaveGroupConversation(*id);
    case ParticipantRemovalKind::None:
        break;
    }
    co_return ConferenceActionFailure();
}
