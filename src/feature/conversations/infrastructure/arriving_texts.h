#pragma once

#include "core/async/clock.h"
#include "feature/conversations/domain/message_ack_tracker.h"
#include "feature/conversations/domain/message_repository.h"

#include <deque>

// Stores texts from the server in the order of their arrival, and acknowledges each once it is
// stored. While the disk is full, they wait.
class ArrivingTexts : public KeptAlive {
public:
    ArrivingTexts(std::shared_ptr<QVClient> client, std::shared_ptr<MessageAckTracker> tracker,
        std::shared_ptr<MessageRepository> messages, std::shared_ptr<Clock> clock);

    void store(StoredChatMessage text);

private:
    Task<> storeWaiting();
    // Stores the first `count` waiting texts. Returns false if the database can't store them now.
    Task<bool> storeFirst(std::ptrdiff_t count);
    void forgetWaiting();

    std::shared_ptr<QVClient> m_client;
    std::shared_ptr<MessageAckTracker> m_tracker;
    std::shared_ptr<MessageRepository> m_messages;
    std::shared_ptr<Clock> m_clock;
    std::deque<StoredChatMessage> m_waiting; // all from the current connection
    qsizetype m_waitingSize = 0;
    bool m_isStoring = false;
    std::optional<Subscription> m_nextAttempt;
    Subscription m_connection;
};
