#pragma once

#include "core/async/race.h"

#include <QFutureWatcher>
#include <QtConcurrent>

// Runs work on another thread; whoever awaits it goes on where it was. The work must not touch
// what the waiting thread uses.
template <std::invocable Work>
Task<std::invoke_result_t<Work>> runInBackground(
    Work work, QThreadPool* threads = QThreadPool::globalInstance())
{
    using Result = std::invoke_result_t<Work>;
    QFutureWatcher<Result> watcher;
    const Promise<bool> finished;
    // Queued, so that the watcher isn't at work when it ends with this coroutine.
    QObject::connect(
        &watcher, &QFutureWatcherBase::finished, &watcher,
        [finished] { finished.completeOnce(true); }, Qt::QueuedConnection);
    watcher.setFuture(QtConcurrent::run(threads, std::move(work)));
    co_await finished;
    if constexpr (std::is_void_v<Result>)
        watcher.waitForFinished(); // throws what the work threw
    else
        co_return watcher.future().takeResult();
}
