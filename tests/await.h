#pragma once

#include "core/async/task.h"

#include <QCoreApplication>
#include <QTimer>

// Runs the event loop until the task is done, then returns its result or throws its exception. If
// the task doesn't end within a minute, the test program ends and prints the caller's line.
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
