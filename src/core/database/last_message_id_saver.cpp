/*
 * Follows the newest stored message id and passes it to the store once no other id has come for 50
 * ms. The Writer then does the writing, one id at a time. An id that still waits for its timer
 * when the saver is destroyed is written at once.
 */
#include "core/database/last_message_id_saver.h"

#include "core/database/newest_message.h"
#include "core/log/log.h"

using namespace std::chrono_literals;

// Writes one id after the other, so that an older one never replaces a newer one.
struct LastMessageIdSaver::Writer : KeptAlive {
    quint32 userNumber = 0;
    std::shared_ptr<LastMessageIdStore> store;
    std::optional<QString> next;
    bool isWriting = false;

    Task<> write(QString messageId)
    {
        next = std::move(messageId);
        if (isWriting)
            co_return;
        isWriting = true;
        while (next) {
            // `next` is emptied before the wait, so the loop notices an id that arrives meanwhile.
            // If B and C arrive while A is being written, C replaces B and only C follows.
            const auto written = co_await store->writeLastMessageId(
                userNumber, *std::exchange(next, std::nullopt));
            if (!written)
                logError(QStringLiteral("LastMessageIdSaver: ") + written.error().message);
        }
        isWriting = false;
    }
};

LastMessageIdSaver::LastMessageIdSaver(quint32 userNumber, LocalDatabase& database,
    std::shared_ptr<LastMessageIdStore> store, std::shared_ptr<Clock> clock)
    : m_writer(std::make_shared<Writer>())
    , m_clock(std::move(clock))
{
    m_writer->userNumber = userNumber;
    m_writer->store = std::move(store);
    m_newestId = watchNewestStoredMessageId(database).subscribe(
        [this](const std::optional<QString>& messageId) {
            if (!messageId || messageId == m_newest)
                return;
            m_newest = m_waiting = messageId;
            // The new timer replaces the previous one: ids at 0 ms and 30 ms lead to one write at
            // 80 ms.
            m_timer = m_clock->after(50ms, [this] {
                logDebug(QStringLiteral("Saving last message id debunced ") + *m_waiting);
                std::ignore = m_writer->write(*std::exchange(m_waiting, std::nullopt));
            });
        });
}

LastMessageIdSaver::~LastMessageIdSaver()
{
    if (!m_waiting)
        return;
    logDebug(QStringLiteral("Saving last message id without debounce ") + *m_waiting);
    std::ignore = m_writer->write(*m_waiting);
}
