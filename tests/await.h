#pragma once

#include "core/async/task.h"

#include <QCoreApplication>
#include <QTimer>

#include <stdexcept>

// Lets events run until the task is done, then gives its result or throws its exception.
template <class T>
T await(Task<T> task)
{
    bool isLate = false;
    QTimer deadline;
    QObject::connect(&deadline, &QTimer::timeout, [&] { isLate = true; });
    deadline.start(60'000);
    while (!task.await_ready()) {
        if (isLate)
            throw std::runtime_error("The task has not ended in time");
        QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
    }
    return task.await_resume();
}
