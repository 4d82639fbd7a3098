#pragma once

#include "core/api/api_result.h"
#include "core/async/task.h"
#include "core/log/log.h"

// The result of a call, whatever happens to it: an exception counts as an unknown failure. A form
// that waits for the result always gets one. Under its text the log tells why the call has failed.
template <class T>
Task<ApiResult<T>> settled(Task<ApiResult<T>> call, const char* failure = nullptr,
    std::source_location caller = std::source_location::current())
{
    try {
        ApiResult<T> result = co_await call;
        if (!result && failure)
            logError(QString::fromLatin1(failure), *result.error().reason, caller);
        co_return result;
    } catch (...) {
        logError(QString::fromLatin1(failure ? failure : "A call has failed unexpectedly"),
            std::current_exception(), caller);
    }
    co_return UnknownFailure();
}
