#pragma once

#include "core/pictures/pictures.h"
#include "fakes/memory_stores.h"

// Returns the cache of downloaded pictures in `folder`.
inline std::shared_ptr<UserCache> userCache(
    const QString& folder, qint64 limit = UserCache::defaultMaxSize)
{
    const auto secrets = std::make_shared<MemoryKeyStore>();
    secrets->secrets = {{QStringLiteral("database_password"), QStringLiteral("secret")}};
    return std::make_shared<UserCache>(folder + QStringLiteral("/previews.sqlite"),
        std::make_shared<DatabasePasswordStore>(secrets), limit);
}

inline std::shared_ptr<Pictures> userPictures(std::shared_ptr<HttpTransport> transport,
    const QString& folder, std::shared_ptr<Clock> clock = std::make_shared<SystemClock>(),
    const ValueStream<int>& connection = ValuePublisher(1))
{
    return std::make_shared<Pictures>(std::move(transport), userCache(folder), std::move(clock),
        std::make_shared<LiveConnection>(connection));
}
