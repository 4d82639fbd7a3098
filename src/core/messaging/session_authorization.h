#pragma once

#include "core/api/api_authorization.h"
#include "core/messaging/qv_client.h"

// Lets requests act for the user of the real-time connection. While that comes back, they wait.
class SessionAuthorization : public ApiAuthorization {
public:
    explicit SessionAuthorization(std::shared_ptr<QVClient> client)
        : m_client(std::move(client))
    {
    }

    Task<std::optional<QString>> accessToken() override;

private:
    std::shared_ptr<QVClient> m_client;
};
