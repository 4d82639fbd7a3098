#include "core/messaging/socket/ping_pong_monitor.h"

using namespace std::chrono_literals;

PingPongMonitor::PingPongMonitor(std::shared_ptr<Clock> clock,
    const Stream<ServerPacket>& incomingPackets, std::function<void()> sendPing)
    : m_clock(std::move(clock))
    , m_sendPing(std::move(sendPing))
{
    m_pongs = incomingPackets.subscribe([this](const ServerPacket& packet) {
        if (!std::holds_alternative<QVPongMessage>(packet))
            return;
        m_pendingTimeout = {};
        m_states.publish(QVPingPongState::pongReceived);
    });
    startPeriod();
}

void PingPongMonitor::startPeriod()
{
    m_nextPing = m_clock->after(60s, [this] {
        startPeriod();
        m_pendingTimeout
            = m_clock->after(10s, [this] { m_states.publish(QVPingPongState::pongTimeout); });
        const auto published = m_states; // sending may show that the connection ended, and end this
        m_sendPing();
        published.publish(QVPingPongState::pingSent);
    });
}
