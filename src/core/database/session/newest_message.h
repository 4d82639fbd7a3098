#pragma once

#include "core/database/local_database.h"

// Returns the id of the newest text that the server has sent and that is stored with all earlier
// ones. Null before the first text. Texts from the history don't count.
std::optional<QString> readNewestStoredMessageId(SqlConnection& connection);
WatchedQuery<std::optional<QString>> watchNewestMessageId(LocalDatabase& database);

// Must be called in the transaction that stores this text, when all earlier texts are stored.
void storeNewestMessageId(SqlConnection& connection, const QString& messageId);
