/*
 * Reads a part of one chat, newest message first. Incoming and sent messages are in separate
 * tables, so nextTo() reads both on one side of a bound, merges them and cuts the result to size.
 * readChatWindow() calls it once for the newest messages, or twice for both sides of a given
 * message, and then adds the read markers. Order and bounds rest on comparing message ids.
 */
#include "feature/conversations/infrastructure/chats/chat_window_query.h"

#include "feature/conversations/infrastructure/chats/whole_history.h"
#include "feature/conversations/infrastructure/message_rows.h"

#include <algorithm>

static constexpr size_t windowSize = 300;

// Adds up to `count` messages from one table, from one side of `bound`.
template <class Table>
static void addRows(std::vector<StoredChatMessage>& messages, SqlConnection& connection,
    const QByteArray& kind, const QString& interlocutorId, const QByteArray& condition,
    const QString& oldest, const QString& bound, size_t count)
{
    std::ranges::move(
        selectMessages<Table>(connection,
            "WHERE " + kind + " AND message_id >= ? AND message_id " + condition + " LIMIT ?",
            interlocutorId, oldest, bound, qint64(count)),
        std::back_inserter(messages));
}

// Returns up to `count` messages, and whether there are more. If `isNewer`, they are the messages
// after `bound`, otherwise `bound` and the messages before it.
static std::pair<std::vector<StoredChatMessage>, bool> nextTo(SqlConnection& connection,
    const Interlocutor& interlocutor, const QString& oldest, const QString& bound, bool isNewer,
    size_t count)
{
    // The sort order belongs to the condition because the query has a limit, which must keep the
    // rows nearest to the bound. Older messages are therefore read backwards.
    const QByteArray condition
        = isNewer ? "> ? ORDER BY message_id" : "<= ? ORDER BY message_id DESC";
    std::vector<StoredChatMessage> messages;
    // Each table is asked for one row more than needed, since either could supply the whole
    // result. With a count of 150, up to 302 rows are merged, and a 151st one shows that there are
    // more.
    addRows<IncomingMessageEntityTable>(messages, connection, incomingFrom(interlocutor),
        interlocutor.id, condition, oldest, bound, count + 1);
    addRows<SentMessageEntityTable>(messages, connection, sentTo(interlocutor), interlocutor.id,
        condition, oldest, bound, count + 1);
    if (isNewer)
        std::ranges::sort(messages, std::less(), messageIdOf);
    else
        std::ranges::sort(messages, std::greater(), messageIdOf);
    // This removes only equal neighbours, so it must follow the sorting. It must also precede the
    // size check, or a message found in both tables would count twice.
    const auto duplicates = std::ranges::unique(messages, {}, messageIdOf);
    messages.erase(duplicates.begin(), duplicates.end());
    const bool hasMore = messages.size() > count;
    if (hasMore)
        messages.erase(messages.begin() + std::ptrdiff_t(count), messages.end());
    return {std::move(messages), hasMore};
}

static std::vector<MessageReadMarker> readMarkersOf(
    SqlConnection& connection, const Interlocutor& interlocutor)
{
    std::vector<MessageReadMarker> markers;
    for (const auto& row : ReadMessageEntityTable::select(connection,
             "WHERE interlocutor_type = ? AND interlocutor_id = ? ORDER BY reader",
             qint64(interlocutor.type), interlocutor.id))
        markers.push_back({row.reader, interlocutor, row.messageId, row.timestamp});
    return markers;
}

ChatWindow readChatWindow(
    SqlConnection& connection, const Interlocutor& interlocutor, const QString& around)
{
    using enum ChatWindow::MoreMessages;
    static const QString endOfIds = QStringLiteral("~"); // sorts after all ids
    const auto whole = wholeHistoryOf(connection, interlocutor);
    const QString oldest = whole ? whole->oldestMessageId : QStringLiteral("");

    ChatWindow window{.hasHistory = whole.has_value()};
    size_t count = windowSize;
    if (!around.isEmpty()) {
        count /= 2;
        auto [newer, hasMore] = nextTo(connection, interlocutor, oldest, around, true, count);
        window.newer = hasMore ? stored : none;
        // The newer messages come oldest first and are reversed here; the second part then
        // continues with the given message itself. For ids a to e around c, d and e become e, d,
        // followed by c, b, a.
        window.messages.assign(newer.rbegin(), newer.rend());
    }
    auto [messages, hasMore] = nextTo(
        connection, interlocutor, oldest, around.isEmpty() ? endOfIds : around, false, count);
    std::ranges::move(messages, std::back_inserter(window.messages));
    // The end of the stored messages isn't always the end of the chat. Only a whole history
    // without an oldest id proves that nothing older exists; otherwise the field keeps its
    // default.
    if (hasMore)
        window.older = stored;
    else if (whole && oldest.isEmpty())
        window.older = none;
    window.readMarkers = readMarkersOf(connection, interlocutor);
    return window;
}
