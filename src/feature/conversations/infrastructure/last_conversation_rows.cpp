/*
 * Reads and writes the interlocutor columns and rows of last_conversation_entity. Storing tries an
 * update first and inserts only if no row was hit, so later messages of an interlocutor keep using
 * the same row.
 */
#include "feature/conversations/infrastructure/last_conversation_rows.h"

#include "core/database/tables/conversation_tables.h"

Interlocutor storedInterlocutor(const QString& id, const QString& type)
{
    return {.id = id,
        .type
        = type == QLatin1String("p2p") ? InterlocutorType::user : InterlocutorType::conference};
}

void storeLastConversation(SqlConnection& connection, const LastConversation& conversation)
{
    const bool isUser = conversation.interlocutor.type == InterlocutorType::user;
    // The stored time decides in the update below: with 100 stored, a message of time 90 changes
    // neither id nor time, while one of time 100 or 110 brings its own conversation id.
    const LastConversationEntityCompanion entry{
        .conversationId = conversation.conversationId,
        .interlocutorId = conversation.interlocutor.id,
        .lastMessageTime = conversation.lastMessageTime,
        .type = isUser ? QStringLiteral("p2p") : QStringLiteral("conference"),
    };
    // Runs for each message, so it must be fast: with "OR FAIL" SQLite needn't save data to undo
    // this statement alone.
    const int updated = connection.execute(
        "UPDATE OR FAIL last_conversation_entity SET conversation_id = CASE WHEN "
        "last_message_time > ?2 THEN conversation_id ELSE ?1 END, "
        "last_message_time = max(last_message_time, ?2), type = ?3 WHERE interlocutor_id = ?4",
        *entry.conversationId, *entry.lastMessageTime, *entry.type, *entry.interlocutorId);
    // A row with a newer time still counts as updated because it matched, so 0 means that the
    // interlocutor has no row yet.
    if (updated == 0)
        LastConversationEntityTable::insert(connection, entry);
}
