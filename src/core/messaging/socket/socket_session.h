#pragma once

#include "core/messaging/protocol/client_packets.h"
#include "core/messaging/socket/ping_pong_monitor.h"
#include "core/messaging/socket/server_discovery.h"

enum class QVSocketSessionState : std::uint8_t { connecting, ready, closed };

// One connection to the messaging server. It is never opened again: a reconnection makes a new one.
class SocketSession : public KeptAlive {
protected:
    ValuePublisher<QVSocketSessionState> m_socketStates{QVSocketSessionState::connecting};
    StreamPublisher<ServerPacket> m_incomingPackets;
    StreamPublisher<std::monostate> m_arrivals;
    StreamPublisher<QVPingPongState> m_pingPongStates;

public:
    const ValueStream<QVSocketSessionState> socketStates = m_socketStates;
    // While they are held, only answers to the login and to pings.
    const Stream<ServerPacket> incomingPackets = m_incomingPackets;
    // Bytes of the server came, be it only a part of a packet. Told at most once a second.
    const Stream<std::monostate> arrivals = m_arrivals;
    const Stream<QVPingPongState> pingPongStates = m_pingPongStates;

    // A packet that can't be written, or has no connection any more, is logged and lost.
    virtual void sendOnSocketSession(const ClientPacket& packet) = 0;

    // Asks the server at once whether it is there: `pingPongStates` tells.
    virtual void ping() = 0;

    // At first they are.
    virtual void holdPackets(bool isHeld) = 0;

    // Sends what is still to be sent. Nothing arrives any more.
    virtual void closeSession() = 0;

    // The server doesn't behave: the session closed, and the next one had better wait.
    virtual bool hasSentTooMuch() const = 0;
};

class SocketSessionFactory : public KeptAlive {
public:
    // Nothing when there is no server for this user.
    virtual Task<std::optional<ServerAddress>> resolveServerAddress(
        QString qvNumber, std::function<bool()> isWanted)
        = 0;
    virtual std::shared_ptr<SocketSession> openSession(const ServerAddress& address) = 0;
};
