#pragma once

#include "core/platform/desktop/sound_player.h"
#include "feature/calls/domain/meeting_service.h"

// Plays a tone at the end of each call.
struct PlayCallEndSoundUseCase {
    std::shared_ptr<MeetingService> meetings;
    std::shared_ptr<SoundPlayer> sounds;

    Subscription operator()() const;
};

// Plays dialing tones after the user has started a call, until the first participant joins.
struct DialingSoundHandler {
    std::shared_ptr<MeetingService> meetings;
    std::shared_ptr<SoundPlayer> sounds;

    Subscription operator()() const;
};
