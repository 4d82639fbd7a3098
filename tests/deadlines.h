#pragma once

#include <QTest>

// All tests include this file: Qt's deadline of 5 seconds is too short for a busy computer.
constexpr int deadline = 30'000; // ms

#undef QTRY_VERIFY
#undef QTRY_COMPARE
#define QTRY_VERIFY(expression) QTRY_VERIFY_WITH_TIMEOUT((expression), deadline)
#define QTRY_COMPARE(expression, expected)                                                         \
    QTRY_COMPARE_WITH_TIMEOUT((expression), expected, deadline)

// Returns false if the condition isn't met within the deadline.
bool waitUntil(const auto& condition)
{
    return QTest::qWaitFor(condition, deadline);
}
