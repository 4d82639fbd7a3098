#pragma once

#include "core/messaging/protocol/client_packets.h"
#include "core/messaging/socket/ping_pong_monitor.h"
#include "core/messaging/socket/server_discovery.h"

enum class QVSocketSessionState : std::uint8_t { connecting, ready, closed };

// One connection to the messaging server. A reconnection creates a new object.
class SocketSession : public KeptAlive {
protected:
    ValuePublisher<QVSocketSessionState> m_socketStates{QVSocketSessionState::connecting};
    StreamPublisher<ServerPacket> m_incomingPackets;
    StreamPublisher<std::monostate> m_arrivals;
    StreamPublisher<QVPingPongState> m_pingPongStates;

public:
    const ValueStream<QVSocketSessionState> socketStates = m_socketStates;
    // While packets are held, this publishes only replies to logins and pings.
    const Stream<ServerPacket> incomingPackets = m_incomingPackets;
    // Published when data has arrived, even if it is only a part of a packet. At most once a
    // second.
    const Stream<std::monostate> arrivals = m_arrivals;
    const Stream<QVPingPongState> pingPongStates = m_pingPongStates;

    // Logs and drops the packet if it can't be encoded or the connection is closed.
    virtual void sendOnSocketSession(const ClientPacket& packet) = 0;

    // Sends a ping, unless one is pending. `pingPongStates` reports the pong or the timeout.
    virtual void ping() = 0;

    // Pauses `incomingPackets`. A new session begins paused.
    virtual void holdPackets(bool isHeld) = 0;

    // Still sends the queued packets. Publishes no more incoming ones.
    virtual void closeSession() = 0;

    // True if the session was closed because the server exceeded a limit. The next connection
    // should wait for a while.
    virtual bool hasSentTooMuch() const = 0;
};

class SocketSessionFactory : public KeptAlive {
public:
    // Returns null if there is no server for this user.
    virtual Task<std::optional<ServerAddress>> resolveServerAddress(
        QString qvNumber, std::function<bool()> isWanted)
        = 0;
    virtual std::shared_ptr<SocketSession> openSession(const ServerAddress& address) = 0;
};
