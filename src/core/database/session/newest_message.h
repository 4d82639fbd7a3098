#pragma once

#include "core/database/local_database.h"

// The id of the newest text from the server up to which none is missing. Null before the first one.
// Ignores texts from the history.
std::optional<QString> readNewestStoredMessageId(SqlConnection& connection);
WatchedQuery<std::optional<QString>> watchNewestMessageId(LocalDatabase& database);

// Must be called in the transaction that stores this text, after all earlier ones.
void storeNewestMessageId(SqlConnection& connection, const QString& messageId);
