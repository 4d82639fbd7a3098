#pragma once

#include "core/async/clock.h"
#include "feature/conversations/domain/message_repository.h"

// Once a day removes the messages that are no longer needed here; the server keeps them.
struct ClearOlderMessagesUseCase {
    std::shared_ptr<MessageRepository> messages;
    std::shared_ptr<Clock> clock;

    // Goes on until the subscription ends.
    [[nodiscard]] Subscription operator()() const;
};

// Keeps what a reader has read last, what is unread, the newest message of each conversation and
// all of those that are open.
void clearOlderMessages(SqlConnection& connection, const QList<Interlocutor>& open = {});
