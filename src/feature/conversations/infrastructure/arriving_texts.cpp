/*
 * Queues arriving texts in memory and writes them to the database in batches. store() starts
 * storeWaiting() unless it is running or has an attempt scheduled. storeFirst() removes and
 * acknowledges a batch only after the write, so texts that couldn't be stored stay queued.
 */
#include "feature/conversations/infrastructure/arriving_texts.h"

#include "core/log/log.h"

using namespace std::chrono_literals;

// Max. total size of the waiting texts, in characters. Above it, the client reads no further
// packets until enough texts are stored.
static constexpr qsizetype maxWaiting = 4'000'000;

static qsizetype sizeOf(const StoredChatMessage& text)
{
    // A fixed share for each text makes many short texts count too: 8,000 empty ones reach the
    // limit of 4,000,000.
    static constexpr qsizetype recordSize = 500;
    return recordSize + chatMessage(text).text.size();
}

ArrivingTexts::ArrivingTexts(std::shared_ptr<QVClient> client,
    std::shared_ptr<MessageAckTracker> tracker, std::shared_ptr<MessageRepository> messages,
    std::shared_ptr<Clock> clock)
    : m_client(std::move(client))
    , m_tracker(std::move(tracker))
    , m_messages(std::move(messages))
    , m_clock(std::move(clock))
    // A new connection starts new sequence numbers, and the server resends unacknowledged texts.
    , m_connection(m_client->live.number.subscribe([this](int) { forgetWaiting(); }))
{
}

void ArrivingTexts::forgetWaiting()
{
    m_waiting.clear();
    m_waitingSize = 0;
    m_nextAttempt.reset();
}

void ArrivingTexts::store(StoredChatMessage text)
{
    m_waitingSize += sizeOf(text);
    m_waiting.push_back(std::move(text));
    if (m_waitingSize > maxWaiting)
        m_client->holdPackets(true);
    if (!m_isStoring && !m_nextAttempt)
        std::ignore = storeWaiting();
}

Task<> ArrivingTexts::storeWaiting()
{
    static constexpr std::ptrdiff_t maxBatch = 300; // so that the UI stays responsive
    // The timer's attempt is used up now. If it stayed set, the loop below would end at once.
    m_nextAttempt.reset();
    m_isStoring = true;
    while (!m_waiting.empty() && !m_nextAttempt) {
        if (!co_await storeFirst(std::min(maxBatch, std::ssize(m_waiting))))
            m_nextAttempt = m_clock->after(10s, [this] { std::ignore = storeWaiting(); });
    }
    m_isStoring = false;
}

Task<bool> ArrivingTexts::storeFirst(std::ptrdiff_t count)
{
    const int connection = m_client->live.number.value();
    const auto end = m_waiting.begin() + count;
    std::vector<StoredChatMessage> stored;
    try {
        stored = co_await m_messages->storeArrivedMessages({m_waiting.begin(), end});
    } catch (const DatabaseError&) {
        co_return false; // the database notifies the user
    }
    // The connection changed during the write, so the queue was emptied and may already hold new
    // texts. Removing the first ones would lose texts that aren't stored.
    if (connection != m_client->live.number.value())
        co_return true;
    // Texts that arrived during the write were added at the back, so the first ones are still
    // those of this batch.
    for (; count > 0; --count) {
        m_waitingSize -= sizeOf(m_waiting.front());
        m_waiting.pop_front();
    }
    for (const StoredChatMessage& message : stored)
        m_tracker->acknowledge(chatMessage(message));
    // Reading resumes only below 2,000,000, so that it doesn't stop and start around the limit
    // with each batch.
    if (m_waitingSize < maxWaiting / 2)
        m_client->holdPackets(false);
    co_return true;
}
