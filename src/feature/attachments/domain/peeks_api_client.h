#pragma once

#include "core/api/api_result.h"
#include "core/async/task.h"
#include "feature/attachments/domain/peek.h"

enum class PeekAge : std::uint8_t { any, now }; // where earlier answers are kept

// The service that knows what lies behind links.
class PeeksApiClient : public KeptAlive {
public:
    // Empty when it knows nothing of the link.
    virtual Task<ApiResult<QList<Peek>>> getPeeks(QString link, PeekAge age) = 0;
};
