#pragma once

#include "core/api/api_result.h"
#include "core/async/task.h"
#include "feature/attachments/domain/peek.h"

// How old a reply may be. any: a stored one is enough; now: the service must be asked.
enum class PeekAge : std::uint8_t { any, now };

// The service that describes links.
class PeeksApiClient : public KeptAlive {
public:
    // The list is empty if the service doesn't know the link.
    virtual Task<ApiResult<QList<Peek>>> getPeeks(QString link, PeekAge age) = 0;
};
