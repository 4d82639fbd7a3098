#pragma once

#include "core/database/sql_connection.h"

// The greatest id among incoming and sent messages; nothing when none is stored.
std::optional<QString> readNewestStoredMessageId(SqlConnection& connection);
