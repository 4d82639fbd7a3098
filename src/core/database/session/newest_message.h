#pragma once

#include "core/database/local_database.h"

// Returns the id of the newest received text; all earlier texts are stored, too. Null if no text
// has been received yet. Texts that the user has sent and texts from the history don't count.
std::optional<QString> readNewestStoredMessageId(SqlConnection& connection);
WatchedQuery<std::optional<QString>> watchNewestMessageId(LocalDatabase& database);

// Must be called in the transaction that stores this text, when all earlier texts are stored.
void storeNewestMessageId(SqlConnection& connection, const QString& messageId);
