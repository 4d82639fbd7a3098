#pragma once

#include "core/async/clock.h"
#include "feature/conversations/domain/message_repository.h"

// Once a day deletes stored messages that are no longer needed. They stay on the server.
struct ClearOlderMessagesUseCase {
    std::shared_ptr<MessageRepository> messages;
    std::shared_ptr<Clock> clock;

    // Runs until the subscription ends.
    [[nodiscard]] Subscription operator()() const;
};

// Keeps the last message that each reader has read, unread messages, the newest message of each
// conversation, and all messages of the conversations in `open`.
void clearOlderMessages(SqlConnection& connection, const QList<Interlocutor>& open = {});
