#pragma once

#include "core/async/clock.h"
#include "core/database/local_database.h"

// Once a day removes the messages that are no longer needed here; the server keeps them.
struct ClearOlderMessagesUseCase {
    std::shared_ptr<LocalDatabase> database;
    std::shared_ptr<Clock> clock;

    // Goes on until the subscription ends or the database is closed.
    [[nodiscard]] Subscription operator()() const;
};

// Keeps what a reader has read last, what is unread and the newest message of each conversation.
void clearOlderMessages(SqlConnection& connection);
