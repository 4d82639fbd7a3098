#pragma once

#include "core/api/api_result.h"
#include "core/async/task.h"

// Returns the result of a change. If the change may have happened although its answer was lost,
// `hasHappened` reads the current state and decides.
template <std::invocable Check>
Task<ApiResult<>> confirmed(ApiResult<> answer, Check hasHappened)
{
    const bool isUncertain = !answer && answer.error().mayHaveHappened;
    if (isUncertain && co_await hasHappened())
        co_return {};
    co_return answer;
}
