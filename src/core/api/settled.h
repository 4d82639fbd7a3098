#pragma once

#include "core/api/api_result.h"
#include "core/async/task.h"
#include "core/log/log.h"

// The result of a call, whatever happens to it: an exception is logged and counts as an unknown
// failure. A form that waits for the result always gets one.
template <class T>
Task<ApiResult<T>> settled(Task<ApiResult<T>> call)
{
    try {
        co_return co_await call;
    } catch (...) {
        logError(QStringLiteral("settled: a call failed unexpectedly"), std::current_exception());
    }
    co_return UnknownFailure();
}
