#include "core/database/session/last_message_id_saver.h"

#include "core/async/race.h"
#include "core/database/session/newest_message.h"
#include "core/log/log.h"

using namespace std::chrono_literals;

// Writes one id after the other, so that an older id never replaces a newer one. Waits while the
// keyring is locked. An outdated id does no harm: the server only sends a few messages again.
struct LastMessageIdSaver::Writer : KeptAlive {
    quint32 userNumber = 0;
    std::shared_ptr<LastMessageIdStore> store;
    std::shared_ptr<DatabasePasswordStore> passwords;
    std::shared_ptr<Clock> clock;
    std::optional<QString> next;
    bool isWriting = false;

    Task<> write(QString messageId)
    {
        next = std::move(messageId);
        if (isWriting)
            co_return;
        isWriting = true;
        while (next) {
            if (!co_await store->isOpen()) {
                co_await waitFor(clock, 1min);
                continue;
            }
            const auto written = co_await store->writeLastMessageId(
                userNumber, *std::exchange(next, std::nullopt));
            if (!written)
                logError(QStringLiteral("The last message's id can't be stored: ")
                    + written.error().message);
            co_await passwords->restoreDatabasePassword();
        }
        isWriting = false;
    }
};

LastMessageIdSaver::LastMessageIdSaver(quint32 userNumber, LocalDatabase& database,
    std::shared_ptr<LastMessageIdStore> store, std::shared_ptr<DatabasePasswordStore> passwords,
    std::shared_ptr<Clock> clock)
    : m_writer(std::make_shared<Writer>())
    , m_clock(std::move(clock))
{
    m_writer->userNumber = userNumber;
    m_writer->store = std::move(store);
    m_writer->passwords = std::move(passwords);
    m_writer->clock = m_clock;
    m_newestId
        = watchNewestMessageId(database).subscribe([this](const std::optional<QString>& messageId) {
              if (!messageId || messageId == m_newest)
                  return;
              m_newest = messageId;
              // Doesn't restart the timer, because texts may arrive without a pause.
              if (!std::exchange(m_isWaiting, true))
                  m_timer = m_clock->after(1s, [this] { save(); });
          });
}

LastMessageIdSaver::~LastMessageIdSaver()
{
    if (m_isWaiting)
        save();
}

void LastMessageIdSaver::save()
{
    m_isWaiting = false;
    logDebug(QStringLiteral("Saving last message id ") + *m_newest);
    std::ignore = m_writer->write(*m_newest);
}
