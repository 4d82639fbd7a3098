/*
 * Builds the conversation list and keeps it current without reading it all again. Temporary
 * triggers note the interlocutor ids whose rows change, and the next read replaces just those
 * entries in a copy of the last list. If there are too many changes, or the connection has no
 * table of changes yet, the whole list is read and sorted. The topmost entries then get previews,
 * and the result is kept as a shared constant list from which the next call starts.
 */
#include "feature/conversations/infrastructure/listed_conversations.h"

#include "feature/conversations/infrastructure/last_conversation_rows.h"
#include "feature/conversations/infrastructure/message_rows.h"

#include <algorithm>
#include <atomic>

// Takes the newest row from each of the two message tables and returns the one with the greater
// id. Ids are compared as text, so "0a" is newer than "09". Column 2 is the sender, which a sent
// message leaves empty in the preview.
std::optional<ConversationPreview> readPreview(
    SqlConnection& connection, const Interlocutor& interlocutor)
{
    // 300 characters are more than a row can show.
    const auto newest = [&](const QByteArray& from) {
        return "SELECT message_id, substr(message, 1, 300), " + from
            + " ORDER BY message_id DESC LIMIT 1";
    };
    auto received = connection.query(
        newest("sender FROM incoming_message_entity WHERE " + incomingFrom(interlocutor)),
        interlocutor.id);
    auto sent = connection.query(
        newest("NULL FROM sent_message_entity WHERE " + sentTo(interlocutor)), interlocutor.id);
    const bool isReceived = received.next();
    const bool isSent = sent.next();
    if (!isReceived && !isSent)
        return std::nullopt;
    if (isReceived && (!isSent || received.value<QString>(0) > sent.value<QString>(0)))
        return ConversationPreview{received.value<QString>(2), received.value<QString>(1)};
    return ConversationPreview{{}, sent.value<QString>(1)};
}

static QByteArray newTableName()
{
    // The number gives each object a table and triggers of its own, so that two objects on one
    // connection don't delete each other's recorded changes.
    static std::atomic<int> count = 0;
    return "changed_conversation_" + QByteArray::number(++count);
}

ListedConversationRows::ListedConversationRows()
    : m_changesTable(newTableName())
{
}

// Temporary triggers belong to this connection: they see only the writes made through it and
// vanish when it closes.
void ListedConversationRows::recordChanges(SqlConnection& connection) const
{
    connection.execute("CREATE TEMP TABLE " + m_changesTable + " (interlocutor_id TEXT)");
    const auto addTrigger
        = [&](const QByteArray& event, const QByteArray& table, const QByteArray& id) {
              // Cutting the event to six letters turns "UPDATE OF message" into "UPDATE", which
              // gives a valid name such as changed_conversation_1_UPDATE_sent_message_entity.
              connection.execute("CREATE TEMP TRIGGER " + m_changesTable + '_' + event.first(6)
                  + '_' + table + " AFTER " + event + " ON main." + table + " BEGIN INSERT INTO "
                  + m_changesTable + " VALUES (" + id + "); END");
          };
    for (const char* table : {"last_conversation_entity", "newest_message_entity"}) {
        addTrigger("INSERT", table, "NEW.interlocutor_id");
        addTrigger("UPDATE", table, "NEW.interlocutor_id");
        addTrigger("DELETE", table, "OLD.interlocutor_id");
    }
    // Previews show the text, so editing a sent message must mark its conversation too. A message
    // to a person has no conference_id, and its receiver is recorded instead.
    addTrigger(
        "UPDATE OF message", "sent_message_entity", "coalesce(NEW.conference_id, NEW.receiver)");
}

// The left join keeps conversations without a row in newest_message_entity; their missing columns
// become 0, false and an empty id. The rows come in no particular order and without previews.
static std::vector<ListedConversation> readListed(
    SqlConnection& connection, const QByteArray& condition = {}, const SqlValues& values = {})
{
    std::vector<ListedConversation> conversations;
    SqlConnection::Rows rows(connection,
        "SELECT conversation_id, interlocutor_id, type, last_message_time, timestamp, is_unread, "
        "message_id "
        "FROM last_conversation_entity LEFT JOIN newest_message_entity "
        "USING (interlocutor_id, type) "
            + condition,
        values);
    while (rows.next()) {
        conversations.push_back({
            .conversationId = rows.value<QString>(0),
            .interlocutor = storedInterlocutor(rows.value<QString>(1), rows.value<QString>(2)),
            .lastMessageTime = rows.value<qint64>(3),
            .storedMessageTime = rows.value<std::optional<qint64>>(4).value_or(0),
            .isUnread = rows.value<std::optional<bool>>(5).value_or(false),
            .newestMessageId = rows.value<std::optional<QString>>(6).value_or(QString()),
        });
    }
    return conversations;
}

// Newest first; message ids order conversations of the same second.
static auto sortKey(const ListedConversation& conversation)
{
    // The key holds views into the conversation, so it must not outlive it.
    return std::tuple(conversation.time(), QStringView(conversation.newestMessageId),
        QStringView(conversation.interlocutor.id));
}

static void updateEntry(
    SqlConnection& connection, std::vector<ListedConversation>& conversations, const QString& id)
{
    // Removing first also covers deleted conversations: the query below then finds no row, and
    // nothing is put back.
    std::erase_if(conversations,
        [&](const ListedConversation& listed) { return listed.interlocutor.id == id; });
    for (ListedConversation& now : readListed(connection, "WHERE interlocutor_id = ?", {id})) {
        // The list is in descending order, hence the reversed comparison: among the times 30, 20
        // and 10, an entry of time 25 goes before 20.
        const auto position = std::ranges::lower_bound(
            conversations, sortKey(now), std::ranges::greater(), sortKey);
        conversations.insert(position, std::move(now));
    }
}

ListedConversations ListedConversationRows::read(SqlConnection& connection)
{
    // Each changed id costs a query and a shift of the vector, so 50 changes are still applied
    // singly, but 51 lead to a complete read.
    static constexpr size_t maxReadAgain = 50;
    std::vector<QString> changed;
    if (connection.hasTable(m_changesTable)) {
        auto ids = connection.query("SELECT DISTINCT interlocutor_id FROM " + m_changesTable);
        while (ids.next())
            changed.push_back(ids.value<QString>(0));
    } else {
        // The triggers must exist before the list is read, or a change in between would be missed.
        // An older list is dropped because nothing recorded what changed since then.
        recordChanges(connection); // on the first call, or if the database file is new
        m_last = nullptr;
    }

    std::vector<ListedConversation> conversations;
    if (m_last && changed.size() <= maxReadAgain) {
        // The last list may still be in use elsewhere and is constant, so the changes go into a
        // copy. Unchanged entries bring their previews along.
        conversations = *m_last;
        for (const QString& id : changed)
            updateEntry(connection, conversations, id);
    } else {
        conversations = readListed(connection);
        conversations.shrink_to_fit();
        std::ranges::sort(conversations, std::ranges::greater(), sortKey);
    }

    static constexpr size_t maxPreviews = 40;
    for (size_t i = 0; i < conversations.size(); ++i) {
        ListedConversation& conversation = conversations[i];
        // An entry that sinks below the first 40 loses its preview, since changes are followed
        // only in the list's order; if it rises again, the preview is read anew.
        if (i >= maxPreviews)
            conversation.preview.reset();
        else if (!conversation.preview)
            conversation.preview = readPreview(connection, conversation.interlocutor);
    }
    m_last = std::make_shared<const std::vector<ListedConversation>>(std::move(conversations));
    // Not reached after an error, so the next call tries the same changes again.
    connection.execute("DELETE FROM " + m_changesTable);
    return m_last;
}
