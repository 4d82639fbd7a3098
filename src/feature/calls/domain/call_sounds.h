#pragma once

#include "core/platform/desktop/sound_player.h"
#include "feature/calls/domain/meeting_service.h"

// A tone at the end of each call.
struct PlayCallEndSoundUseCase {
    std::shared_ptr<MeetingService> meetings;
    std::shared_ptr<SoundPlayer> sounds;

    Subscription operator()() const;
};

// Tones while a call that the user has begun waits for the first other one.
struct DialingSoundHandler {
    std::shared_ptr<MeetingService> meetings;
    std::shared_ptr<SoundPlayer> sounds;

    Subscription operator()() const;
};
