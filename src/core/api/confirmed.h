#pragma once

#include "core/api/api_result.h"
#include "core/async/task.h"

// Returns the result of a change. If its reply was lost and the change may have happened,
// `hasHappened` checks whether it has.
template <std::invocable Check>
Task<ApiResult<>> confirmed(ApiResult<> answer, Check hasHappened)
{
    const bool isUncertain = !answer && answer.error().mayHaveHappened;
    if (isUncertain && co_await hasHappened())
        co_return {};
    co_return answer;
}
