#include "core/database/session/newest_message.h"

#include "core/database/tables/chat_tables.h"

std::optional<QString> readNewestStoredMessageId(SqlConnection& connection)
{
    if (const auto newest
        = connection.first<QString>("SELECT message_id FROM last_received_message_entity"))
        return newest;
    // A file that was made before there was this row. What a history brought has no number.
    return connection.first<QString>("SELECT message_id FROM incoming_message_entity WHERE "
                                     "sequence_number >= 0 ORDER BY message_id DESC LIMIT 1");
}

WatchedQuery<std::optional<QString>> watchNewestMessageId(LocalDatabase& database)
{
    return database.watch({LastReceivedMessageEntityTable::name()}, readNewestStoredMessageId);
}

void storeNewestMessageId(SqlConnection& connection, const QString& messageId)
{
    LastReceivedMessageEntityTable::insert(connection,
        LastReceivedMessageEntityCompanion{.id = 1, .messageId = messageId}, OnConflict::replace);
}
