/*
 * Keeps the newest received id in a table that can be read once or watched for changes.
 */
#include "core/database/session/newest_message.h"

#include "core/database/tables/chat_tables.h"

std::optional<QString> readNewestStoredMessageId(SqlConnection& connection)
{
    return connection.first<QString>("SELECT message_id FROM last_received_message_entity");
}

WatchedQuery<std::optional<QString>> watchNewestMessageId(LocalDatabase& database)
{
    return database.watch({LastReceivedMessageEntityTable::name()}, readNewestStoredMessageId);
}

void storeNewestMessageId(SqlConnection& connection, const QString& messageId)
{
    // The constant id makes a new row replace the previous one, so the query above needs no ORDER
    // BY.
    LastReceivedMessageEntityTable::insert(connection,
        LastReceivedMessageEntityCompanion{.id = 1, .messageId = messageId}, OnConflict::replace);
}
