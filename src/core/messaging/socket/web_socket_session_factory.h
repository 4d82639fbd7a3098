#pragma once

#include "core/messaging/socket/socket_session.h"

struct RealtimeClientConfiguration {
    QString discoveryHost;
    QString clientVersion;
    bool useTls = true; // for the discovery service; the messaging connection always uses TLS
    QString authorityFile; // certificates that are trusted besides the system's
};

class WebSocketSessionFactory : public SocketSessionFactory {
public:
    WebSocketSessionFactory(RealtimeClientConfiguration configuration,
        std::shared_ptr<HttpTransport> transport, std::shared_ptr<Clock> clock);

    Task<std::optional<ServerAddress>> resolveServerAddress(
        QString qvNumber, std::function<bool()> isWanted) override;
    std::shared_ptr<SocketSession> openSession(const ServerAddress& address) override;

private:
    RealtimeClientConfiguration m_configuration;
    std::shared_ptr<HttpTransport> m_transport;
    std::shared_ptr<Clock> m_clock;
};
