#include "core/messaging/socket/ping_pong_monitor.h"

using namespace std::chrono_literals;

// In seconds.
static constexpr int maxSilence = 10;
static constexpr int maxWait = 300; // after this, received data no longer extends the timeout

PingPongMonitor::PingPongMonitor(std::shared_ptr<Clock> clock,
    const Stream<ServerPacket>& incomingPackets, const Stream<std::monostate>& arrivals,
    std::function<void()> sendPing, std::function<qint64()> unsentBytes)
    : m_clock(std::move(clock))
    , m_sendPing(std::move(sendPing))
    , m_unsentBytes(std::move(unsentBytes))
{
    m_pongs = incomingPackets.subscribe([this](const ServerPacket& packet) {
        if (!std::holds_alternative<QVPongMessage>(packet))
            return;
        m_isAwaitingPong = false;
        m_nextSecond = {};
        m_states.publish(QVPingPongState::pongReceived);
    });
    m_arrivals = arrivals.subscribe([this](std::monostate) {
        if (m_secondsWaited < maxWait)
            m_secondsOfSilence = 0;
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
    m_secondsWaited = 0;
    m_secondsOfSilence = 0;
    awaitPong(0);
    const auto states = m_states; // a copy: m_sendPing() may cause the end of this object
    m_sendPing();
    states.publish(QVPingPongState::pingSent);
}

// The server's silence doesn't count while data is being sent, because the ping may wait behind it.
void PingPongMonitor::awaitPong(qint64 bytesBefore)
{
    m_nextSecond = m_clock->after(1s, [=, this] {
        const qint64 bytes = m_unsentBytes();
        const bool isSending = bytes > 0 && bytes < bytesBefore;
        m_secondsOfSilence = isSending ? 0 : m_secondsOfSilence + 1;
        ++m_secondsWaited;
        if (m_secondsOfSilence < maxSilence)
            return awaitPong(bytes);
        m_isAwaitingPong = false;
        m_states.publish(QVPingPongState::pongTimeout);
    });
}
