#pragma once

#include "core/domain/open_interlocutor.h"
#include "core/messaging/qv_client.h"
#include "core/platform/desktop/sound_player.h"
#include "feature/conversations/domain/message_ack_tracker.h"

// A new text makes a sound, unless its conversation is looked at or it has waited on the server.
struct NewMessageSoundHandler {
    std::shared_ptr<QVClient> client;
    std::shared_ptr<OpenInterlocutorHolder> open;
    std::shared_ptr<SoundPlayer> sounds;

    [[nodiscard]] Subscription operator()() const;
};

// Whoever sees the latest text, by opening its conversation or being there, has heard enough.
struct MessageSoundHandler {
    std::shared_ptr<MessageAckTracker> tracker;
    std::shared_ptr<OpenInterlocutorHolder> open;
    std::shared_ptr<SoundPlayer> sounds;

    [[nodiscard]] Subscription operator()() const;
};
