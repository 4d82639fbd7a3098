/*
 * Plays the server's side of a socket connection. The factory resolves a fixed address and keeps
 * the sessions it opens, so a test can pick one up and accept it, drop it or send packets through
 * it. A session starts by holding packets back: they queue in `held` until holdPackets(false)
 * releases them.
 */
#pragma once

#include "core/messaging/socket/socket_session.h"

#include <vector>

// A connection to the messaging server. The test sends the server's packets with receive().
class FakeSocketSession : public SocketSession {
public:
    void sendOnSocketSession(const ClientPacket& packet) override { sent.push_back(packet); }
    void ping() override { m_pingPongStates.publish(QVPingPongState::pingSent); }
    void closeSession() override { isClosed = true; }
    bool hasSentTooMuch() const override { return sentTooMuch; }

    void holdPackets(bool hold) override
    {
        isHeld = hold;
        if (isHeld)
            return;
        // `isHeld` is already false here, and the packets go out in the order of their arrival.
        // The queue is emptied first, so none is delivered twice.
        for (const ServerPacket& packet : std::exchange(held, {}))
            m_incomingPackets.publish(packet);
    }

    void receive(const ServerPacket& packet)
    {
        // Answers to a login pass even while packets are held. Sessions start out holding, so
        // otherwise the result of the login would be stuck in the queue.
        const bool isLoginAnswer = std::holds_alternative<QVLoginOkMessage>(packet)
            || std::holds_alternative<QVAccessTokenMessage>(packet)
            || std::holds_alternative<QVLoginFailedGenericMessage>(packet)
            || std::holds_alternative<QVLoginFailureMessage>(packet);
        if (isClosed)
            return;
        // An arrival is reported for held packets too, but not after the session was closed.
        m_arrivals.publish({});
        if (!isHeld || isLoginAnswer)
            m_incomingPackets.publish(packet);
        else
            held.push_back(packet);
    }

    void accept() const { m_socketStates.set(QVSocketSessionState::ready); }
    void answerPing() const { m_pingPongStates.publish(QVPingPongState::pongReceived); }
    void timeOutPing() const { m_pingPongStates.publish(QVPingPongState::pongTimeout); }
    // Reports the loss of the connection but leaves `isClosed` alone, which tells whether
    // closeSession() was called.
    void drop() const { m_socketStates.set(QVSocketSessionState::closed); }

    std::vector<ClientPacket> sent;
    std::vector<ServerPacket> held;
    bool isHeld = true;
    bool sentTooMuch = false;
    bool isClosed = false;
};

class FakeSocketSessionFactory : public SocketSessionFactory {
public:
    Task<std::optional<ServerAddress>> resolveServerAddress(
        QString /*qvNumber*/, std::function<bool()> /*isWanted*/) override
    {
        // The same for each number; nullopt plays a server whose address can't be found.
        co_return address;
    }

    std::shared_ptr<SocketSession> openSession(const ServerAddress& /*address*/) override
    {
        sessions.push_back(std::make_shared<FakeSocketSession>());
        return sessions.back();
    }

    // New sessions are added at the end, so sessions.back() is the one opened last.
    std::optional<ServerAddress> address = ServerAddress{QStringLiteral("server.test"), 443};
    std::vector<std::shared_ptr<FakeSocketSession>> sessions;
};
