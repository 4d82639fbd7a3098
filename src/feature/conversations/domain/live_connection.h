/*
 * Combines the connection state and the sign-in state of the client into one number, which is
 * positive only while both are in place.
 */
#pragma once

#include "core/messaging/qv_client.h"

// Tells one signed-in connection from the next.
class LiveConnection {
    ValuePublisher<int> m_number{0};

public:
    explicit LiveConnection(std::shared_ptr<QVClient> client)
        : m_client(std::move(client))
    {
        m_connectionStates = m_client->connectionState.subscribe([this](auto) { update(); });
        m_authStates = m_client->authState.subscribe([this](auto) { update(); });
    }

    // 0 while there is none.
    const ValueStream<int> number = m_number;

private:
    void update()
    {
        // Runs after a change of either state. A number that isn't 0 stays until the connection is
        // lost, so two connections give 0, 1, 0, 2.
        const bool isLive = m_client->connectionState.value() == QVConnectionState::connected
            && m_client->authState.value() == QVAuthState::authenticated;
        if (!isLive)
            m_number.set(0);
        else if (number.value() == 0)
            m_number.set(++m_count);
    }

    std::shared_ptr<QVClient> m_client;
    int m_count = 0;
    Subscription m_connectionStates;
    Subscription m_authStates;
};
