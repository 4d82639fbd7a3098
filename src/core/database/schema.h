#pragma once

#include "core/database/table.h"

#ifndef Q_MOC_RUN
#include <span>
#endif

inline constexpr int schemaVersion = 23;

// All tables. Each comes after those that it references.
std::span<const TableSchema* const> allTables();

// Creates the tables of a new file, or adds what an older file lacks. Doesn't change what a later
// version has created.
void bringToCurrentSchema(SqlConnection& connection);
