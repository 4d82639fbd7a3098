#pragma once

#include "core/async/task.h"

#include <QCoreApplication>
#include <QTimer>

// Lets the event loop run until the task is done, then gives its result or throws its exception.
// A task that never ends ends the test program, which names the line that waited.
template <class T>
T await(Task<T> task, std::source_location caller = std::source_location::current())
{
    bool isLate = false;
    QTimer deadline;
    QObject::connect(&deadline, &QTimer::timeout, [&] { isLate = true; });
    deadline.start(60'000);
    while (!task.await_ready()) {
        if (isLate)
            qFatal("%s:%u: the task has not ended in time", caller.file_name(), caller.line());
        QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
    }
    return task.await_resume();
}
