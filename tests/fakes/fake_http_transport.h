/*
 * Replaces the network and the sign-in beneath ApiHttpClient. The transport stores each request
 * and returns a fixed reply, and the authorization supplies the access token, at once or after a
 * pending sign-in. fakeApiHttpClient() assembles a client from them.
 */
#pragma once

#include "core/api/api_http_client.h"
#include "core/async/race.h"

#include <vector>

// Returns `reply` for each request. Null means that the server can't be reached.
class FakeHttpTransport : public HttpTransport {
public:
    Task<std::optional<HttpReply>> send(HttpRequest request) override
    {
        requests.push_back(std::move(request));
        co_return reply;
    }

    std::optional<HttpReply> reply;
    std::vector<HttpRequest> requests;
};

class FakeApiAuthorization : public ApiAuthorization {
public:
    // Counts as connected unless a sign-in is still in progress.
    bool isConnected() const override { return !pending || pending->isCompleted(); }
    Task<std::optional<QString>> accessToken() override
    {
        // While `pending` is set, the token comes from the promise and `token` is ignored.
        if (pending)
            co_return co_await *pending;
        co_return token;
    }
    Task<bool> isConnectionLost(QString /*token*/) override { co_return comesBack; }
    std::stop_token session() const override { return current.get_token(); }

    std::optional<QString> token;
    std::shared_ptr<Promise<std::optional<QString>>> pending; // set while a sign-in is in progress
    bool comesBack = false;
    // session() hands out tokens of this source, so requesting a stop here ends the session for
    // their holders.
    std::stop_source current;
};

inline ApiHttpClient fakeApiHttpClient(std::shared_ptr<HttpTransport> transport,
    ApiHeaders headers = {}, std::optional<QString> token = std::nullopt,
    const QString& baseAddress = QStringLiteral("http://service.test"))
{
    // Each client gets its own authorization with no pending sign-in; without a `token` it has
    // none to offer.
    const auto authorization = std::make_shared<FakeApiAuthorization>();
    authorization->token = std::move(token);
    return {std::move(transport), authorization, std::make_shared<JsonWorkerPool>(), baseAddress,
        headers};
}
