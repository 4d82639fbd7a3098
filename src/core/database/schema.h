#pragma once

#include "core/database/table.h"

#ifndef Q_MOC_RUN
#include <span>
#endif

inline constexpr int schemaVersion = 23;

// Every table, each after those that it refers to.
std::span<const TableSchema* const> allTables();

// Makes the tables of a new file, or adds what an older one lacks. What a later version has made is
// left alone.
void bringToCurrentSchema(SqlConnection& connection);
