#pragma once

#include "core/database/table.h"

#ifndef Q_MOC_RUN
#include <span>
#endif

inline constexpr int schemaVersion = 23;

// All tables. Each comes after the tables that it references.
std::span<const TableSchema* const> allTables();

// Creates the tables of a new file, or adds the missing tables, columns and indexes to an older
// file. Doesn't change tables that a later version of the program has created.
void bringToCurrentSchema(SqlConnection& connection);
