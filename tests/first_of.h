#pragma once

#include "core/database/local_database.h"

#include <QTest>

// Returns the current result of a watched query.
template <class T>
T firstOf(WatchedQuery<T> query)
{
    std::optional<T> first;
    const auto subscription
        = query.subscribe([&](const T& found) { first = first.value_or(found); });
    waitUntil([&] { return first.has_value(); });
    return first.value();
}
