#pragma once

#include "core/messaging/socket_session.h"

#include <vector>

// A connection whose other end is the test.
class FakeSocketSession : public SocketSession {
public:
    void sendOnSocketSession(const ClientPacket& packet) override { sent.push_back(packet); }
    void closeSession() override { isClosed = true; }

    void receive(const ServerPacket& packet) const
    {
        if (!isClosed)
            incomingPackets.publish(packet);
    }

    void accept() const { socketStates.set(QVSocketSessionState::ready); }
    void drop() const { socketStates.set(QVSocketSessionState::closed); }

    std::vector<ClientPacket> sent;
    bool isClosed = false;
};

class FakeSocketSessionFactory : public SocketSessionFactory {
public:
    Task<std::optional<ServerAddress>> resolveServerAddress(
        QString /*qvNumber*/, std::function<bool()> /*isWanted*/) override
    {
        co_return address;
    }

    std::shared_ptr<SocketSession> openSession(const ServerAddress& /*address*/) override
    {
        sessions.push_back(std::make_shared<FakeSocketSession>());
        return sessions.back();
    }

    std::optional<ServerAddress> address = ServerAddress{QStringLiteral("server.test"), 443};
    std::vector<std::shared_ptr<FakeSocketSession>> sessions;
};
