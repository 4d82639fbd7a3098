#pragma once

#include "core/api/api_result.h"
#include "core/async/task.h"
#include "core/log/log.h"

// Returns the result of `call` and never throws, so that a waiting form always gets a result. An
// exception becomes an UnknownFailure. A failure is logged with the text `failure` and its reason.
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
