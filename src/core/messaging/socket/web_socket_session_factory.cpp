/*
 * Finds the messaging server through the discovery service and opens a TLS connection to a given
 * address, using one configuration for both steps.
 */
#include "core/messaging/socket/web_socket_session_factory.h"

#include "core/messaging/socket/web_socket_session.h"

WebSocketSessionFactory::WebSocketSessionFactory(RealtimeClientConfiguration configuration,
    std::shared_ptr<HttpTransport> transport, std::shared_ptr<Clock> clock)
    : m_configuration(std::move(configuration))
    , m_transport(std::move(transport))
    , m_clock(std::move(clock))
{
}

Task<std::optional<ServerAddress>> WebSocketSessionFactory::resolveServerAddress(
    QString qvNumber, std::function<bool()> isWanted)
{
    // The temporary resolver may go away while the task is suspended, because discoverServer()
    // takes it by value.
    return ServerAddressResolver{m_transport, m_clock}.discoverServer(
        discoveryRequest(m_configuration.discoveryHost, qvNumber, m_configuration.clientVersion,
            m_configuration.useTls),
        std::move(isWanted));
}

std::shared_ptr<SocketSession> WebSocketSessionFactory::openSession(const ServerAddress& address)
{
    // A copy for this session, so the added certificates don't change the program's default.
    QSslConfiguration tls = QSslConfiguration::defaultConfiguration();
    // The certificates aren't read in the constructor, because loading the TLS libraries would slow
    // down the program's start.
    if (!m_configuration.authorityFile.isEmpty())
        tls.addCaCertificates(m_configuration.authorityFile);
    return std::make_shared<WebSocketSession>(address, tls, m_clock);
}
