/*
 * Follows the active meeting and, within it, the people of its room, and turns each participant
 * into a tile. When the call ends, the interlocutor and the last tiles remain, since follow() only
 * clears isActive.
 */
#include "feature/calls/presentation/meeting_cubit.h"

#include "core/di/service_container.h"

MeetingCubit::MeetingCubit(QObject* parent)
    : StateHolder({}, parent)
    , m_meetings(services().resolve<MeetingService>())
    , m_activeMeeting(
          m_meetings->activeMeeting.subscribe([this](const auto& active) { follow(active); }))
{
}

void MeetingCubit::follow(const std::optional<ActiveMeeting>& active)
{
    // Ends the subscription to the former room first, so that its people can't replace the tiles
    // of the next one.
    m_people = {};
    change([&](MeetingState& next) {
        next.isActive = active.has_value();
        if (active)
            next.interlocutor = active->meeting.interlocutor;
    });
    if (active)
        m_people = active->room->people.subscribe([this](const auto& people) { show(people); });
}

static CallTile tileOf(const CallParticipant& participant)
{
    // Null if no camera is live, which leaves the track empty.
    const CallTrack* camera = participant.live(CallSource::camera);
    return {.number = participant.number,
        .name = participant.name,
        .pictureTrack = camera ? camera->id : QString(),
        .isMicrophoneOn = participant.live(CallSource::microphone) != nullptr,
        .isSpeaking = participant.isSpeaking()};
}

void MeetingCubit::show(const CallPeople& people)
{
    std::vector<CallTile> tiles;
    tiles.reserve(people.others.size() + 1);
    for (const CallParticipant& other : people.others)
        tiles.push_back(tileOf(other));
    // The user's own tile comes last.
    tiles.push_back(tileOf(people.self));
    m_tiles.setItems(std::move(tiles));
}
