#pragma once

#include "core/async/task.h"

#include <QDeadlineTimer>
#include <QEventLoop>

#include <stdexcept>

// Lets events run until the task is done, then gives its result or throws its exception.
template <class T>
T await(Task<T> task)
{
    const QDeadlineTimer deadline(60'000);
    QEventLoop events;
    while (!task.await_ready()) {
        if (deadline.hasExpired())
            throw std::runtime_error("The task has not ended in time");
        events.processEvents(QEventLoop::AllEvents | QEventLoop::WaitForMoreEvents, 100);
    }
    return task.await_resume();
}
