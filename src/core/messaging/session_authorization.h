#pragma once

#include "core/api/api_authorization.h"
#include "core/messaging/qv_client.h"

// Authorizes HTTP requests with the access token of the messaging connection. Requests wait while
// that connection is being restored.
class SessionAuthorization : public ApiAuthorization {
public:
    SessionAuthorization(std::shared_ptr<QVClient> client, std::shared_ptr<Clock> clock)
        : m_client(std::move(client))
        , m_clock(std::move(clock))
    {
    }

    bool isConnected() const override { return m_client->live.isConnected(); }
    Task<std::optional<QString>> accessToken() override;
    Task<bool> isConnectionLost(QString token) override;
    std::stop_token session() const override { return m_session.get_token(); }

    // session() is stopped when the returned subscription ends.
    [[nodiscard]] Subscription beginSession();

private:
    std::shared_ptr<QVClient> m_client;
    std::shared_ptr<Clock> m_clock;
    std::stop_source m_session;
};
