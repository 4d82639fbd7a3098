#include "feature/conversations/domain/last_conversation_dao.h"

#include "core/database/tables/conversation_tables.h"
#include "feature/conversations/infrastructure/message_rows.h"

#include <algorithm>

static const TableNames& listedTables()
{
    static const TableNames tables{LastConversationEntityTable::name(),
        IncomingMessageEntityTable::name(), SentMessageEntityTable::name()};
    return tables;
}

// A value of the newest stored message of the conversation `lce`, which is read from the end of an
// index. Both tables have one for each type of conversation.
static QByteArray ofNewestMessage(const QByteArray& column, const QByteArray& columnOfSent)
{
    const auto newestOf = [&](const QByteArray& incoming, const QByteArray& sent) {
        return "(SELECT " + column + " FROM (SELECT max(message_id), " + column
            + " FROM (SELECT * FROM (SELECT message_id, " + column
            + " FROM incoming_message_entity WHERE " + incoming
            + " ORDER BY message_id DESC LIMIT 1) UNION ALL SELECT * FROM (SELECT message_id, "
            + columnOfSent + " FROM sent_message_entity WHERE " + sent
            + " ORDER BY message_id DESC LIMIT 1))))";
    };
    return "CASE WHEN lce.type = 'p2p' THEN "
        + newestOf("sender = lce.interlocutor_id AND conference_id IS NULL",
            "receiver = lce.interlocutor_id AND conference_id IS NULL")
        + " ELSE "
        + newestOf("conference_id = lce.interlocutor_id", "conference_id = lce.interlocutor_id")
        + " END";
}

static LastConversationList conversationsOf(SqlConnection& connection, const QByteArray& conditions)
{
    LastConversationList conversations;
    // Thousands are read after each message, so only what is needed.
    auto rows = connection.query("SELECT conversation_id, interlocutor_id, type, last_message_time "
                                 "FROM last_conversation_entity AS lce "
        + conditions);
    while (rows.next()) {
        const bool isUser = rows.value<QString>(2) == QLatin1String("p2p");
        conversations.append({
            .conversationId = rows.value<QString>(0),
            .interlocutor = {.id = rows.value<QString>(1),
                .type = isUser ? InterlocutorType::user : InterlocutorType::conference},
            .lastMessageTime = rows.value<QDateTime>(3),
        });
    }
    return conversations;
}

WatchedQuery<LastConversationList> LastConversationDao::watchLastConversationsQuery()
{
    return m_database->watch(listedTables(), [](SqlConnection& connection) {
        // The later of two times is nothing when one is nothing, which comes last.
        static const QByteArray latestFirst = "ORDER BY max(lce.last_message_time, "
            + ofNewestMessage("timestamp", "timestamp") + ") DESC";
        return conversationsOf(connection, latestFirst);
    });
}

WatchedQuery<int> LastConversationDao::watchUnreadConversationsCount()
{
    return m_database->watch(listedTables(), [](SqlConnection& connection) {
        static const QByteArray unread
            = "SELECT count(*) FROM last_conversation_entity AS lce WHERE "
            + ofNewestMessage("is_read", "1 AS is_read") + " = 0";
        return int(*connection.first<qint64>(unread));
    });
}

Task<LastConversationList> LastConversationDao::readLocalLastConversations()
{
    return m_database->read(
        [](SqlConnection& connection) { return conversationsOf(connection, {}); });
}

void storeLastConversation(SqlConnection& connection, const LastConversation& conversation)
{
    const bool isUser = conversation.interlocutor.type == InterlocutorType::user;
    const LastConversationEntityCompanion entry{
        .conversationId = conversation.conversationId,
        .interlocutorId = conversation.interlocutor.id,
        .lastMessageTime = conversation.lastMessageTime,
        .type = isUser ? QStringLiteral("p2p") : QStringLiteral("conference"),
    };
    // Each message comes through here. "OR FAIL" spares the engine what it would save to undo this
    // statement by itself.
    const int updated
        = connection.execute("UPDATE OR FAIL last_conversation_entity SET conversation_id = ?, "
                             "last_message_time = ?, type = ? WHERE interlocutor_id = ?",
            *entry.conversationId, *entry.lastMessageTime, *entry.type, *entry.interlocutorId);
    if (updated == 0)
        LastConversationEntityTable::insert(connection, entry);
}

Task<> LastConversationDao::storeLastConversations(LastConversationList conversations)
{
    return m_database->write([conversations](SqlConnection& connection) {
        for (const LastConversation& conversation : conversations)
            storeLastConversation(connection, conversation);
    });
}

Task<> LastConversationDao::deleteConversationLocally(Interlocutor interlocutor)
{
    return m_database->write([interlocutor](SqlConnection& connection) {
        const QString& id = interlocutor.id;
        const QByteArray received = "WHERE " + incomingFrom(interlocutor);
        const QByteArray sent = "WHERE " + sentTo(interlocutor);
        const QByteArray read = "WHERE interlocutor_id = ?";
        AttachmentEntityTable::remove(connection,
            "WHERE message_id IN (SELECT message_id FROM incoming_message_entity " + received
                + " UNION SELECT message_id FROM sent_message_entity " + sent
                + " UNION SELECT message_id FROM read_message_entity " + read + ')',
            id, id, id);
        LastConversationEntityTable::remove(connection, read, id);
        IncomingMessageEntityTable::remove(connection, received, id);
        SentMessageEntityTable::remove(connection, sent, id);
        ReadMessageEntityTable::remove(connection, read, id);
    });
}
