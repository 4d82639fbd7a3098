#pragma once

#include "core/async/clock.h"
#include "core/messaging/qv_client.h"

// Sends texts again that the server didn't acknowledge before the connection was lost.
class PendingTextResender {
public:
    PendingTextResender(std::shared_ptr<QVClient> client, std::shared_ptr<Clock> clock);

private:
    void keep(const ClientPacket& packet);
    void resendLater();

    std::shared_ptr<QVClient> m_client;
    std::shared_ptr<Clock> m_clock;
    std::map<quint32, ClientPacket> m_pending; // by sequence number, so in the order of sending
    Subscription m_resendTimer;
    bool m_isWaiting = false;
    std::vector<Subscription> m_streams;
};
