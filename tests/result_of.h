#pragma once

#include "core/async/task.h"

#include <QTest>

// Lets the event loop run until the task has its result.
template <class T>
T resultOf(Task<T> task)
{
    [&] { QTRY_VERIFY(task.await_ready()); }();
    return task.await_resume();
}
