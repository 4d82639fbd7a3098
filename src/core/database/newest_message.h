#pragma once

#include "core/database/local_database.h"

// The greatest id among incoming and sent messages; nothing when none is stored.
std::optional<QString> readNewestStoredMessageId(SqlConnection& connection);

WatchedQuery<std::optional<QString>> watchNewestStoredMessageId(LocalDatabase& database);
