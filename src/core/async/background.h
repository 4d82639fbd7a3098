#pragma once

#include "core/async/race.h"

#include <QFutureWatcher>
#include <QtConcurrent>

// Runs `work` on another thread. The coroutine that awaits it continues on its own thread. `work`
// must not use data of the coroutine's thread.
template <std::invocable Work>
Task<std::invoke_result_t<Work>> runInBackground(
    Work work, QThreadPool* threads = QThreadPool::globalInstance())
{
    using Result = std::invoke_result_t<Work>;
    QFutureWatcher<Result> watcher;
    const Promise<bool> finished;
    // Queued, because this coroutine destroys the watcher as soon as it continues.
    QObject::connect(
        &watcher, &QFutureWatcherBase::finished, &watcher,
        [finished] { finished.completeOnce(true); }, Qt::QueuedConnection);
    watcher.setFuture(QtConcurrent::run(threads, std::move(work)));
    co_await finished;
    if constexpr (std::is_void_v<Result>)
        watcher.waitForFinished(); // rethrows an exception of `work`
    else
        co_return watcher.future().takeResult();
}
