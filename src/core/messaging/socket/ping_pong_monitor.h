#pragma once

#include "core/async/clock.h"
#include "core/messaging/protocol/server_packets.h"

enum class QVPingPongState : std::uint8_t { pingSent, pongReceived, pongTimeout };

// Asks the server every minute whether it is still there, and says when it doesn't answer.
class PingPongMonitor {
    StreamPublisher<QVPingPongState> m_states;

public:
    PingPongMonitor(std::shared_ptr<Clock> clock, const Stream<ServerPacket>& incomingPackets,
        std::function<void()> sendPing);

    const Stream<QVPingPongState> states = m_states;

private:
    void startPeriod();

    std::shared_ptr<Clock> m_clock;
    std::function<void()> m_sendPing;
    Subscription m_pongs;
    Subscription m_nextPing;
    Subscription m_pendingTimeout;
};
