#include "feature/calls/presentation/screen/participant_track.h"

static ParticipantTrack tileOf(
    const CallParticipant& participant, const CallPeople& room, CallSource picture)
{
    const CallTrack* video = participant.live(picture);
    const bool isMicrophoneOn = participant.live(CallSource::microphone) != nullptr;
    return {.sid = participant.sid,
        .number = participant.number,
        .name = participant.name.isEmpty() ? participant.number : participant.name,
        .videoTrack = video ? video->id : QString(),
        .isScreen = picture == CallSource::screen,
        .isLocal = participant.sid == room.self.sid,
        .isMicrophoneOn = isMicrophoneOn,
        .isSpeaking = isMicrophoneOn && participant.isSpeaking()};
}

ParticipantTrack personTile(const CallParticipant& participant, const CallPeople& room)
{
    return tileOf(participant, room, CallSource::camera);
}

ParticipantTrack screenTile(const CallParticipant& participant, const CallPeople& room)
{
    return tileOf(participant, room, CallSource::screen);
}
