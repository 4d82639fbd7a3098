/*
 * Trims the stored messages to a keep list, on request and once a day. The ids worth keeping are
 * first gathered in the temporary table "kept_message", then the stored histories are shortened,
 * and only then are the rows that aren't on the list deleted. The daily run goes through the
 * repository, and a failed run is only logged, so the next day tries again. The state of the timer
 * lives as long as the returned subscription holds it.
 */
#include "feature/conversations/infrastructure/clear_older_messages.h"

#include "core/log/log.h"
#include "feature/conversations/infrastructure/chats/whole_history.h"
#include "feature/conversations/infrastructure/message_rows.h"

using namespace std::chrono_literals;

void clearOlderMessages(SqlConnection& connection, const QList<Interlocutor>& open)
{
    connection.execute(
        "CREATE TEMP TABLE IF NOT EXISTS kept_message (message_id TEXT PRIMARY KEY)");
    // The temporary table lasts as long as the connection, so it may still hold the ids of an
    // earlier run.
    connection.execute("DELETE FROM kept_message");
    connection.execute("INSERT OR IGNORE INTO kept_message "
                       "SELECT message_id FROM read_message_entity UNION "
                       "SELECT message_id FROM incoming_message_entity WHERE is_read = 0");
    // Ids sort by age as text, so max() finds the newest one. A group forms one conversation
    // whoever wrote in it, which is why the person counts only without a group: senders 1 and 2 in
    // group g share the key (g, NULL), while direct chats with them have the keys (NULL, 1) and
    // (NULL, 2).
    connection.execute(
        "INSERT OR IGNORE INTO kept_message SELECT max(message_id) FROM ("
        "SELECT conference_id, sender AS person, message_id FROM incoming_message_entity "
        "UNION ALL SELECT conference_id, receiver, message_id FROM sent_message_entity) "
        "GROUP BY conference_id, CASE WHEN conference_id IS NULL THEN person END");
    for (const Interlocutor& interlocutor : open) {
        connection.execute("INSERT OR IGNORE INTO kept_message "
                           "SELECT message_id FROM incoming_message_entity WHERE "
                + incomingFrom(interlocutor)
                + " UNION SELECT message_id FROM sent_message_entity WHERE " + sentTo(interlocutor),
            interlocutor.id, interlocutor.id);
    }
    // Must run while the messages to be deleted are still stored, as it looks for the newest of
    // them.
    shortenHistories(connection);

    const auto clear = [&](const QByteArray& table, const QString& records) {
        const int removed = connection.execute("DELETE FROM " + table
            + " WHERE message_id NOT IN (SELECT message_id FROM kept_message)");
        logDebug(QStringLiteral("Remove %1: %2 records.").arg(records).arg(removed));
    };
    clear("attachment_entity", QStringLiteral("attachmentRec"));
    clear("attachment_peek_entity", QStringLiteral("attachmentPeekRec"));
    clear("incoming_message_entity", QStringLiteral("incomingMessageRec"));
    clear("sent_message_entity", QStringLiteral("sentMessageRec"));
}

namespace {

// Takes the pointer by value, so the coroutine keeps the repository alive even if DailyCleanUp is
// gone.
Task<> cleanUp(std::shared_ptr<MessageRepository> messages)
{
    try {
        co_await messages->clearOlderMessages();
    } catch (const DatabaseError&) {
        logError(QStringLiteral("Failed clearing older messages."), std::current_exception());
    }
}

struct DailyCleanUp {
    std::shared_ptr<MessageRepository> messages;
    std::shared_ptr<Clock> clock;
    Subscription timer;

    void waitOneDay()
    {
        // The first run comes a day after the start, and each run sets the timer for the next.
        timer = clock->after(24h, [this] {
            std::ignore = cleanUp(messages);
            waitOneDay();
        });
    }
};

} // namespace

Subscription ClearOlderMessagesUseCase::operator()() const
{
    const auto cleanUp = std::make_shared<DailyCleanUp>(messages, clock);
    cleanUp->waitOneDay();
    return Subscription(cleanUp);
}
