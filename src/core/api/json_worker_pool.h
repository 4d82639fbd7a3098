#pragma once

#include "core/async/background.h"

#include <QThreadPool>

// Reads large replies beside the UI thread. No worker is started before there is work for it.
class JsonWorkerPool : public KeptAlive {
public:
    static constexpr qsizetype largestReadAtOnce = qsizetype{64} * 1024;

    JsonWorkerPool() { m_workers.setMaxThreadCount(4); }

    // The result of reading a text of this size.
    template <class Read>
    Task<std::invoke_result_t<Read>> run(qsizetype size, Read read)
    {
        if (size <= largestReadAtOnce)
            co_return read();
        co_return co_await runInBackground(std::move(read), &m_workers);
    }

private:
    QThreadPool m_workers;
};
