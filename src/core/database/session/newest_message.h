#pragma once

#include "core/database/local_database.h"

// The newest text up to which all are stored that the server has sent; nothing before the first.
// It knows nothing of those that came from a history.
std::optional<QString> readNewestStoredMessageId(SqlConnection& connection);
WatchedQuery<std::optional<QString>> watchNewestMessageId(LocalDatabase& database);

// Within the transaction that stores this text, and after those that were sent before it.
void storeNewestMessageId(SqlConnection& connection, const QString& messageId);
