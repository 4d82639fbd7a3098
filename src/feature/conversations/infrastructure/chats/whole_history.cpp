/*
 * Maintains a row for each conversation that describes the part of its history that is stored
 * without a gap. The row's oldest id is empty if that part reaches the beginning, and its newest
 * id is null while the conversation is followed. Pages extend the part only where they join it,
 * and shortenHistories() cuts it before a clean-up. Ids are compared as strings, so their string
 * order must be their order in time. Messages and row should change in one transaction, or the row
 * could promise messages that aren't there.
 */
#include "feature/conversations/infrastructure/chats/whole_history.h"

#include "feature/conversations/infrastructure/message_rows.h"

std::optional<WholeHistoryEntityData> wholeHistoryOf(
    SqlConnection& connection, const Interlocutor& interlocutor)
{
    const auto rows
        = WholeHistoryEntityTable::select(connection, "WHERE interlocutor = ?", interlocutor);
    return rows.empty() ? std::nullopt : std::optional(rows[0]);
}

// An empty id sorts before all others, so the comparisons with oldestMessageId need no special
// case for a history that reaches the beginning.
static void setOldest(WholeHistoryEntityData& whole, const std::optional<HistoryReference>& oldest)
{
    whole.oldestMessageId = oldest ? oldest->messageId : QStringLiteral("");
    whole.oldestConversationId = oldest ? oldest->conversationId : QStringLiteral("");
}

static void save(SqlConnection& connection, const WholeHistoryEntityData& whole)
{
    WholeHistoryEntityTable::insert(connection, whole, OnConflict::replace);
}

void storeNewestPage(SqlConnection& connection, const Interlocutor& interlocutor,
    const LastMessagesResult& page, bool isFollowed)
{
    insertMissingMessages(connection, page.messages);

    const auto former = wholeHistoryOf(connection, interlocutor);
    // If 40 to 70 is stored and the page is 60 to 90, then 70 >= 60, and the oldest stays 40. If
    // the page is 80 to 110, messages between 70 and 80 may be missing, so the history begins
    // again at 80.
    const bool overlapsFormer = former && former->newestMessageId && page.oldest
        && *former->newestMessageId >= page.oldest->messageId;
    WholeHistoryEntityData whole{.interlocutor = interlocutor};
    setOldest(whole, page.oldest);
    // After a clean-up, less may be stored than the page contains.
    if (overlapsFormer && former->oldestMessageId < whole.oldestMessageId)
        whole = *former;
    // The former row may have been copied, so its newest id is cleared first. An empty id, for a
    // page without a newest message, never overlaps a later page that has an oldest one.
    whole.newestMessageId.reset();
    if (!isFollowed)
        whole.newestMessageId = page.newest ? page.newest->messageId : QStringLiteral("");
    save(connection, whole);
}

void storeOlderPage(SqlConnection& connection, const Interlocutor& interlocutor,
    const HistoryReference& reference, const LastMessagesResult& page)
{
    insertMissingMessages(connection, page.messages);
    const bool isBeginning = !page.oldest;
    if (isBeginning) // older messages were removed on another device
        removeMessages(connection, interlocutor, "message_id < ?", reference.messageId);

    auto whole = wholeHistoryOf(connection, interlocutor);
    // If the row and the reference are both at 50, a page with oldest 30 moves the row to 30. If
    // the row is at 80 by now, the gap between 50 and 80 keeps it unchanged. A row at 20 is also
    // updated if the server has nothing before 50.
    const bool isNext = whole
        && (whole->oldestMessageId == reference.messageId
            || (isBeginning && whole->oldestMessageId < reference.messageId));
    if (!isNext)
        return; // another page was stored first
    setOldest(*whole, page.oldest);
    save(connection, *whole);
}

static bool hasMessagesBefore(
    SqlConnection& connection, const Interlocutor& interlocutor, const QString& messageId)
{
    // The condition comes first in the query and takes the interlocutor's id, so the values must
    // be bound in this order.
    const auto existsIn = [&](const QByteArray& table, const QByteArray& condition) {
        return connection
            .first<qint64>(
                "SELECT 1 FROM " + table + " WHERE " + condition + " AND message_id < ? LIMIT 1",
                interlocutor.id, messageId)
            .has_value();
    };
    return existsIn("incoming_message_entity", incomingFrom(interlocutor))
        || existsIn("sent_message_entity", sentTo(interlocutor));
}

// A full page, or one without an oldest message, needs nothing more. If 12 of 20 requested
// messages came and the oldest is 60, an older page is needed only if a message before 60 is
// stored; an empty page needs one in any case.
bool needsOlderPage(
    SqlConnection& connection, const Interlocutor& interlocutor, const LastMessagesResult& newest)
{
    return newest.oldest && newest.messages.size() < newest.requestedCount
        && (newest.messages.isEmpty()
            || hasMessagesBefore(connection, interlocutor, newest.oldest->messageId));
}

bool storeIfAdjacent(
    SqlConnection& connection, const Interlocutor& interlocutor, const LastMessagesResult& part)
{
    auto whole = wholeHistoryOf(connection, interlocutor);
    // The part must reach the oldest stored message itself. If that is 50, a part from 30 to 50
    // joins and moves it to 30, but for a part from 30 to 49 it isn't certain that nothing lies
    // between.
    if (!whole || !part.newest || part.newest->messageId < whole->oldestMessageId)
        return false;
    const bool isBeginning = !part.oldest;
    if (isBeginning || part.oldest->messageId < whole->oldestMessageId) {
        insertMissingMessages(connection, part.messages);
        setOldest(*whole, part.oldest);
        save(connection, *whole);
    }
    return true;
}

// Each followed row gets the newest id of all stored messages, not of its own conversation,
// because new messages of followed conversations arrived by themselves until then. Running it
// again changes nothing, as no row is null any more.
void endFollowing(SqlConnection& connection)
{
    connection.execute("UPDATE whole_history_entity SET newest_message_id = ? "
                       "WHERE newest_message_id IS NULL",
        newestMessageId(connection).value_or(QStringLiteral("")));
}

// The newest message that the clean-up will remove from a conversation.
static std::optional<QString> newestRemoved(
    SqlConnection& connection, const Interlocutor& interlocutor)
{
    const auto newestIn = [&](const QByteArray& table, const QByteArray& condition) {
        return connection.first<QString>("SELECT message_id FROM " + table + " WHERE " + condition
                + " AND message_id NOT IN (SELECT message_id FROM kept_message) "
                  "ORDER BY message_id DESC LIMIT 1",
            interlocutor.id);
    };
    // A null optional is less than any id, so a table without a match doesn't count, and the
    // result is null only if both have none.
    return std::max(newestIn("incoming_message_entity", incomingFrom(interlocutor)),
        newestIn("sent_message_entity", sentTo(interlocutor)));
}

// Takes the smaller id of the two tables: with 70 incoming and 65 sent, the result is 65 with the
// conversation id of the same row.
static std::optional<HistoryReference> oldestAfter(
    SqlConnection& connection, const Interlocutor& interlocutor, const QString& messageId)
{
    std::optional<HistoryReference> oldest;
    const auto consider = [&](const QByteArray& table, const QByteArray& condition) {
        auto rows = connection.query("SELECT message_id, conversation_id FROM " + table + " WHERE "
                + condition + " AND message_id > ? ORDER BY message_id LIMIT 1",
            interlocutor.id, messageId);
        if (rows.next() && (!oldest || rows.value<QString>(0) < oldest->messageId))
            oldest = {rows.value<QString>(0), rows.value<QString>(1)};
    };
    consider("incoming_message_entity", incomingFrom(interlocutor));
    consider("sent_message_entity", sentTo(interlocutor));
    return oldest;
}

// Must run before the messages are removed, because it looks for them in the tables. If the
// history starts at 20, message 40 is kept and the others up to 60 go, it starts after 60 from
// then on, although 40 is still stored.
void shortenHistories(SqlConnection& connection)
{
    for (WholeHistoryEntityData& whole : WholeHistoryEntityTable::select(connection)) {
        const auto removed = newestRemoved(connection, whole.interlocutor);
        if (!removed || *removed < whole.oldestMessageId)
            continue;
        if (const auto oldest = oldestAfter(connection, whole.interlocutor, *removed)) {
            setOldest(whole, oldest);
            save(connection, whole);
        } else {
            // Nothing is left after the removed messages. Without a row, refreshNewest() and
            // fetchOlder() begin again with the newest page.
            WholeHistoryEntityTable::remove(
                connection, "WHERE interlocutor = ?", whole.interlocutor);
        }
    }
}
