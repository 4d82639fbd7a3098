/*
 * Turns the people in the active call into participant rows. Each meeting leads to follow(), which
 * listens to that meeting's room and passes complete lists to setParticipants().
 */
#include "feature/participants/presentation/call_participants_cubit.h"

#include "core/di/service_container.h"

CallParticipantsCubit::CallParticipantsCubit(QObject* parent)
    : ParticipantsCubit(parent)
{
    m_meeting = services().resolve<MeetingService>()->activeMeeting.subscribe(
        [this](const std::optional<ActiveMeeting>& meeting) {
            if (meeting)
                follow(meeting->room);
            else // queued, since the view may not have connected yet
                QMetaObject::invokeMethod(
                    this, &CallParticipantsCubit::callEnded, Qt::QueuedConnection);
        });
}

void CallParticipantsCubit::follow(const std::shared_ptr<CallRoom>& room)
{
    // Replaces the subscription to the room of an earlier meeting, whose people would otherwise
    // still overwrite the rows.
    m_people = room->people.subscribe([this](const CallPeople& people) {
        // The user's own row comes first and needs no name, because the base class fills it in.
        std::vector<ParticipantRow> rows{{.number = ownNumber()}};
        for (const CallParticipant& other : people.others)
            rows.push_back({.number = other.number, .name = other.name});
        setParticipants(std::move(rows));
    });
}
