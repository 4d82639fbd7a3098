#pragma once

#include "core/messaging/qv_client.h"

// The attributes of the user's account. The server sends them only once, at the login.
class AccountAttributes {
    ValuePublisher<QList<AccountSettingEntry>> m_values{{}};

public:
    explicit AccountAttributes(const std::shared_ptr<QVClient>& client)
        : m_packets(client->incomingPackets.subscribe([this](const ServerPacket& packet) {
            if (const auto* attributes = std::get_if<QVServerAccountSettingsMessage>(&packet))
                m_values.set(attributes->settings);
        }))
    {
    }

    const ValueStream<QList<AccountSettingEntry>> values = m_values;

private:
    Subscription m_packets;
};
