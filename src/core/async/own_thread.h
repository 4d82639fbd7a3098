#pragma once

#include "core/async/background.h"

#ifndef Q_MOC_RUN
#include <atomic>
#include <chrono>
#endif

namespace detail {
inline std::atomic<int> ownThreads = 0;
}

// Runs work that may hang, such as reading a file on a network drive. It delays neither other work
// nor the end of the program.
template <std::invocable Work>
Task<std::invoke_result_t<Work>> runInOwnThread(Work work)
{
    const auto thread = std::make_unique<QThreadPool>();
    co_return co_await runInBackground(
        [work = std::move(work)] {
            ++detail::ownThreads;
            const auto end = qScopeGuard([] { --detail::ownThreads; });
            return work();
        },
        thread.get());
}

// Called at the end of the program: waits a limited time for the work to finish.
inline void awaitOwnThreads(std::chrono::milliseconds timeout)
{
    QDeadlineTimer deadline(timeout);
    while (detail::ownThreads > 0 && !deadline.hasExpired())
        QThread::msleep(5);
}
