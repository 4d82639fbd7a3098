/*
 * Tells a group that a participant was removed, has left, or that the group was closed, and tracks
 * the outcome in the dialog's state. noteOf() words the message, the use case gets it with the
 * removal, and the result moves the state from Processing to Successful or Error.
 */
#include "feature/participants/presentation/remove_participant_cubit.h"

#include "core/api/settled.h"
#include "core/di/service_container.h"

static QString noteOf(const ParticipantRemoval& removal, const QString& ownName)
{
    switch (removal.kind) {
    case ParticipantRemovalKind::UserAdminRemoveGroup:
        return RemoveParticipantCubit::tr("The administrator %1 has closed the group.")
            .arg(ownName);
    case ParticipantRemovalKind::UserAdminRemoveParticipant:
        // Both names are filled in by one call, so a "%2" inside the first name isn't replaced.
        return RemoveParticipantCubit::tr(
            "The administrator %1 has removed the user %2 from the group.")
            .arg(ownName, removal.participant);
    default:
        return RemoveParticipantCubit::tr("The user %1 has left the group.").arg(ownName);
    }
}

void RemoveParticipantCubit::removeGroupParticipant(const Interlocutor& group,
    ParticipantRemovalKind::Type kind, const QString& participant, const QString& ownName)
{
    // A finished or failed attempt also blocks another one, because nothing here returns to None.
    if (state() != DialogActionStatus::None)
        return;
    emit(DialogActionStatus::Processing);
    const ParticipantRemoval removal{group, kind, participant};
    auto call = services().build<RemoveParticipantUseCase>()(removal, noteOf(removal, ownName));
    deliver(settled(std::move(call), "Error occurred when removing participant"), this,
        [this](const ApiResult<>& result) {
            emit(result ? DialogActionStatus::Successful : DialogActionStatus::Error);
        });
}
