#include "core/messaging/socket/ping_pong_monitor.h"

using namespace std::chrono_literals;

// In seconds.
static constexpr int maxSilence = 10;
static constexpr int maxWait = 300; // a server that sends for longer and never answers is broken

PingPongMonitor::PingPongMonitor(std::shared_ptr<Clock> clock,
    const Stream<ServerPacket>& incomingPackets, const Stream<std::monostate>& arrivals,
    std::function<void()> sendPing, std::function<qint64()> bytesOnTheirWay)
    : m_clock(std::move(clock))
    , m_sendPing(std::move(sendPing))
    , m_bytesOnTheirWay(std::move(bytesOnTheirWay))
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
    const auto published = m_states; // sending may show that the connection ended, and end this
    m_sendPing();
    published.publish(QVPingPongState::pingSent);
}

// While own bytes are leaving, silence proves nothing.
void PingPongMonitor::awaitPong(qint64 bytesBefore)
{
    m_nextSecond = m_clock->after(1s, [=, this] {
        const qint64 bytes = m_bytesOnTheirWay();
        const bool areLeaving = bytes > 0 && bytes < bytesBefore;
        m_secondsOfSilence = areLeaving ? 0 : m_secondsOfSilence + 1;
        ++m_secondsWaited;
        if (m_secondsOfSilence < maxSilence)
            return awaitPong(bytes);
        m_isAwaitingPong = false;
        m_states.publish(QVPingPongState::pongTimeout);
    });
}
