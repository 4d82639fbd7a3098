#pragma once

#include "core/async/clock.h"
#include "core/database/user_cache.h"
#include "feature/attachments/domain/peeks_api_client.h"

// Returns stored replies of the service. A reply that is more than a day old is returned too, but
// refreshed for the next request.
class StoredPeeks : public PeeksApiClient {
public:
    StoredPeeks(std::shared_ptr<PeeksApiClient> service, std::shared_ptr<UserCache> store,
        std::shared_ptr<Clock> clock)
        : m_service(std::move(service))
        , m_store(std::move(store))
        , m_clock(std::move(clock))
    {
    }

    Task<ApiResult<QList<Peek>>> getPeeks(QString link, PeekAge age) override;

private:
    Task<ApiResult<QList<Peek>>> ask(QString link);

    std::shared_ptr<PeeksApiClient> m_service;
    std::shared_ptr<UserCache> m_store;
    std::shared_ptr<Clock> m_clock;
};
