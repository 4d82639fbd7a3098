#pragma once

#include "core/async/clock.h"
#include "core/messaging/protocol/server_packets.h"

enum class QVPingPongState : std::uint8_t { pingSent, pongReceived, pongTimeout };

// Sends a ping every minute and at each call of ping(), and reports when the server doesn't reply.
class PingPongMonitor {
    StreamPublisher<QVPingPongState> m_states;

public:
    // On a slow connection a ping is delayed by unsent data, and its pong by other data from the
    // server. So the timeout is extended while `unsentBytes` returns a falling number, or
    // `arrivals` reports received data.
    PingPongMonitor(std::shared_ptr<Clock> clock, const Stream<ServerPacket>& incomingPackets,
        const Stream<std::monostate>& arrivals, std::function<void()> sendPing,
        std::function<qint64()> unsentBytes);

    // Sends a ping, unless one is pending. So each pong belongs to the last ping.
    void ping();

    const Stream<QVPingPongState> states = m_states;

private:
    void startPeriod();
    void awaitPong(qint64 bytesBefore);

    std::shared_ptr<Clock> m_clock;
    std::function<void()> m_sendPing;
    std::function<qint64()> m_unsentBytes;
    bool m_isAwaitingPong = false;
    int m_secondsWaited = 0;
    int m_secondsOfSilence = 0;
    Subscription m_pongs;
    Subscription m_arrivals;
    Subscription m_nextPing;
    Subscription m_nextSecond;
};
