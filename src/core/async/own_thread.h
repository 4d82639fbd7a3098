#pragma once

#include "core/async/background.h"

#ifndef Q_MOC_RUN
#include <atomic>
#include <chrono>
#endif

namespace detail {
inline std::atomic<int> ownThreads = 0;
}

// Runs work that may hang, such as reading a file of a folder on the network. It keeps nobody else
// waiting, not even the end of the program.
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

// For the end of the program: lets such work finish that can.
inline void awaitOwnThreads(std::chrono::milliseconds longest)
{
    QDeadlineTimer deadline(longest);
    while (detail::ownThreads > 0 && !deadline.hasExpired())
        QThread::msleep(5);
}
