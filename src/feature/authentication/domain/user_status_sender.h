#pragma once

#include "core/messaging/presence_status.h"
#include "core/messaging/qv_client.h"

class UserStatusSender : public KeptAlive {
public:
    explicit UserStatusSender(std::shared_ptr<QVClient> client)
        : m_client(std::move(client))
    {
    }

    // If `description` is null, the server keeps the last one.
    void sendStatus(PresenceStatus status, const std::optional<QString>& description);

private:
    std::shared_ptr<QVClient> m_client;
};
