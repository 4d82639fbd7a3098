#pragma once

#include "core/domain/open_interlocutor.h"
#include "core/messaging/qv_client.h"
#include "core/platform/desktop/sound_player.h"
#include "feature/conversations/domain/message_ack_tracker.h"

// Plays a sound for a new text. Plays none if the user is looking at its conversation, or if the
// server had queued the text while the user was offline.
struct NewMessageSoundHandler {
    std::shared_ptr<QVClient> client;
    std::shared_ptr<OpenInterlocutorHolder> open;
    std::shared_ptr<SoundPlayer> sounds;

    [[nodiscard]] Subscription operator()() const;
};

// Stops the sound once the user sees the latest text.
struct MessageSoundHandler {
    std::shared_ptr<MessageAckTracker> tracker;
    std::shared_ptr<OpenInterlocutorHolder> open;
    std::shared_ptr<SoundPlayer> sounds;

    [[nodiscard]] Subscription operator()() const;
};
