#pragma once

#include "core/async/task.h"

#include <QTest>

// Lets the event loop run until the task has its result. Without one the test program ends, and
// says who asked.
template <class T>
T resultOf(Task<T> task, std::source_location caller = std::source_location::current())
{
    static constexpr int patience = 20'000; // some wait for five seconds themselves
    if (!QTest::qWaitFor([&] { return task.await_ready(); }, patience))
        qFatal("%s:%u: there is no result", caller.file_name(), unsigned(caller.line()));
    return task.await_resume();
}
