#pragma once

#include "core/async/background.h"

#include <QThreadPool>

// Decodes large replies on other threads than the UI thread. The threads start only when they are
// needed.
class JsonWorkerPool : public KeptAlive {
public:
    static constexpr qsizetype maxReadOnMainThread = qsizetype{64} * 1024;

    JsonWorkerPool() { m_workers.setMaxThreadCount(4); }

    // Returns the result of `read`, which decodes a text of `size` bytes. Small texts are decoded
    // at once, on the calling thread.
    template <class Read>
    Task<std::invoke_result_t<Read>> run(qsizetype size, Read read)
    {
        if (size <= maxReadOnMainThread)
            co_return read();
        co_return co_await runInBackground(std::move(read), &m_workers);
    }

private:
    QThreadPool m_workers;
};
