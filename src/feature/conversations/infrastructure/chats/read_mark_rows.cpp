/*
 * Stores how far a reader has read in a chat, and flags incoming messages as read. A marker gives
 * way only to one with a higher message id, and storeReadMarker() tells whether that happened, so
 * that callers can skip the work that depends on it.
 */
#include "feature/conversations/infrastructure/chats/read_mark_rows.h"

#include "core/database/tables/message_tables.h"
#include "feature/conversations/infrastructure/message_rows.h"

std::optional<QString> lastReadMessageId(
    SqlConnection& connection, const Interlocutor& interlocutor, const QString& reader)
{
    return connection.first<QString>(
        "SELECT message_id FROM read_message_entity "
        "WHERE interlocutor_type = ? AND interlocutor_id = ? AND reader = ?",
        qint64(interlocutor.type), interlocutor.id, reader);
}

bool storeReadMarker(SqlConnection& connection, const MessageReadMarker& marker)
{
    // Without a stored marker the optional is less than any id, so the first marker is stored.
    // After "m5", the ids "m3" and "m5" return false, and "m7" replaces it.
    if (lastReadMessageId(connection, marker.interlocutor, marker.reader) >= marker.messageId)
        return false;
    ReadMessageEntityTable::insert(connection,
        ReadMessageEntityCompanion{
            .reader = marker.reader,
            .messageId = marker.messageId,
            .interlocutorId = marker.interlocutor.id,
            .interlocutorType = qint64(marker.interlocutor.type),
            .timestamp = marker.time,
        },
        OnConflict::replace);
    return true;
}

void markMessagesRead(
    SqlConnection& connection, const Interlocutor& interlocutor, const QString& upToMessageId)
{
    connection.execute(
        "UPDATE incoming_message_entity SET is_read = 1 WHERE is_read = 0 AND message_id <= ? AND "
            + incomingFrom(interlocutor),
        upToMessageId, interlocutor.id);
}
