#pragma once

#include "feature/conversations/domain/message_ack_tracker.h"
#include "feature/conversations/domain/message_repository.h"

struct SendTextMessageUseCase {
    std::shared_ptr<MessageAckTracker> tracker;
    std::shared_ptr<MessageRepository> messages;

    // The message is pending until the server has acknowledged it.
    void operator()(const OutgoingTextMessage& message) const
    {
        messages->addPendingMessage(message);
        tracker->sendText(message);
    }
};

// The pending messages that the server acknowledges.
struct PendingAckWatcher {
    std::shared_ptr<MessageAckTracker> tracker;
    std::shared_ptr<MessageRepository> messages;

    [[nodiscard]] Subscription operator()(Stream<SentChatMessage>::Listener listener) const;
};

// Every message that counts as sent: acknowledged here, or sent from another device.
struct MessageAckStreamUseCase {
    std::shared_ptr<MessageAckTracker> tracker;
    PendingAckWatcher pendingAcks;

    [[nodiscard]] Subscription operator()(Stream<SentChatMessage>::Listener listener) const;
};
