/*
 * Finds the greatest message id across the tables of incoming and sent messages, either once or,
 * through a watched query, again after changes of those tables.
 */
#include "core/database/newest_message.h"

#include "core/database/tables/message_tables.h"

std::optional<QString> readNewestStoredMessageId(SqlConnection& connection)
{
    const auto incoming = connection.first<QString>(
        "SELECT message_id FROM incoming_message_entity ORDER BY message_id DESC LIMIT 1");
    const auto sent = connection.first<QString>(
        "SELECT message_id FROM sent_message_entity ORDER BY message_id DESC LIMIT 1");
    // With no incoming message, the sent id wins.
    return std::max(incoming, sent); // nothing is less than any id
}

WatchedQuery<std::optional<QString>> watchNewestStoredMessageId(LocalDatabase& database)
{
    return database.watch({IncomingMessageEntityTable::name(), SentMessageEntityTable::name()},
        readNewestStoredMessageId);
}
