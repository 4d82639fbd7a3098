#pragma once

#include "core/api/api_http_client.h"

// Whether a request would go out at once. Otherwise it waits until the connection is back, which a
// change that its form can cancel may not: it would be made long after.
inline bool canGoNow(const ApiHttpClient& service)
{
    return service.authorization->accessToken().await_ready();
}

// Sends such a change, or fails at once.
template <class... Parser>
auto changeNow(ApiHttpClient service, ApiRequest request, Parser... parser)
    -> decltype(service.send(request, parser...))
{
    if (!canGoNow(service))
        co_return ApiUnauthorizedException();
    co_return co_await service.send(std::move(request), parser...);
}
