#pragma once

#include "core/api/api_result.h"
#include "core/async/task.h"

// The answer to a change. Where it is lost, the change may have happened all the same: then a look
// at what holds now decides.
template <std::invocable Look>
Task<ApiResult<>> confirmed(ApiResult<> answer, Look hasHappened)
{
    const bool isOpen = !answer && answer.error().mayHaveHappened;
    if (isOpen && co_await hasHappened())
        co_return {};
    co_return answer;
}
