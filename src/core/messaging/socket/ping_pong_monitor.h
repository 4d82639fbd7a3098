#pragma once

#include "core/async/clock.h"
#include "core/messaging/protocol/server_packets.h"

enum class QVPingPongState : std::uint8_t { pingSent, pongReceived, pongTimeout };

// Asks the server whether it is still there, every minute and when somebody wants to know, and says
// when it doesn't answer.
class PingPongMonitor {
    StreamPublisher<QVPingPongState> m_states;

public:
    // A ping waits behind the own bytes that are still on their way: their number says how many.
    // Its answer waits behind the server's: `arrivals` says that some came.
    PingPongMonitor(std::shared_ptr<Clock> clock, const Stream<ServerPacket>& incomingPackets,
        const Stream<std::monostate>& arrivals, std::function<void()> sendPing,
        std::function<qint64()> bytesOnTheirWay);

    // At once. While a ping has no answer, no other goes out: each answer is that of the last one.
    void ping();

    const Stream<QVPingPongState> states = m_states;

private:
    void startPeriod();
    void awaitPong(qint64 bytesBefore);

    std::shared_ptr<Clock> m_clock;
    std::function<void()> m_sendPing;
    std::function<qint64()> m_bytesOnTheirWay;
    bool m_isAwaitingPong = false;
    int m_secondsWaited = 0;
    int m_secondsOfSilence = 0;
    Subscription m_pongs;
    Subscription m_arrivals;
    Subscription m_nextPing;
    Subscription m_nextSecond;
};
