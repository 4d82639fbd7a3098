#include "core/messaging/socket/ping_pong_monitor.h"

using namespace std::chrono_literals;

static constexpr int longestSilence = 10; // seconds

PingPongMonitor::PingPongMonitor(std::shared_ptr<Clock> clock,
    const Stream<ServerPacket>& incomingPackets, std::function<void()> sendPing,
    std::function<qint64()> bytesOnTheirWay)
    : m_clock(std::move(clock))
    , m_sendPing(std::move(sendPing))
    , m_bytesOnTheirWay(std::move(bytesOnTheirWay))
{
    m_pongs = incomingPackets.subscribe([this](const ServerPacket& packet) {
        if (!std::holds_alternative<QVPongMessage>(packet))
            return;
        m_isAwaitingPong = false;
        m_silence = {};
        m_states.publish(QVPingPongState::pongReceived);
    });
    startPeriod();
}

void PingPongMonitor::startPeriod()
{
    m_nextPing = m_clock->after(60s, [this] {
        startPeriod();
        ping();
    });
}

void PingPongMonitor::ping()
{
    if (std::exchange(m_isAwaitingPong, true))
        return;
    awaitPong(0, longestSilence);
    const auto published = m_states; // sending may show that the connection ended, and end this
    m_sendPing();
    published.publish(QVPingPongState::pingSent);
}

// While own bytes are leaving, silence proves nothing.
void PingPongMonitor::awaitPong(qint64 bytesBefore, int seconds)
{
    m_silence = m_clock->after(1s, [=, this] {
        const qint64 bytes = m_bytesOnTheirWay();
        if (bytes > 0 && bytes < bytesBefore)
            awaitPong(bytes, longestSilence);
        else if (seconds > 1)
            awaitPong(bytes, seconds - 1);
        else {
            m_isAwaitingPong = false;
            m_states.publish(QVPingPongState::pongTimeout);
        }
    });
}
