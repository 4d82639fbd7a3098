#pragma once

#include "core/messaging/protocol/raw_packet.h"
#include "core/messaging/socket_session.h"

#include <QSslConfiguration>
#include <QWebSocket>

#ifndef Q_MOC_RUN
#include <deque>
#endif

class WebSocketSession : public SocketSession {
public:
    WebSocketSession(
        const ServerAddress& address, const QSslConfiguration& tls, std::shared_ptr<Clock> clock);
    ~WebSocketSession() override;

    void sendOnSocketSession(const ClientPacket& packet) override;
    void closeSession() override;

private:
    void receive(const QByteArray& message);
    void decodeReceived();
    void decode(const RawPacket& raw);
    void endAfterLastPacket();

    std::shared_ptr<Clock> m_clock;
    QPointer<QWebSocket> m_socket;
    std::deque<RawPacket> m_received;
    Subscription m_nextDecoding;
    bool m_isDecoding = false;
    bool m_isDisconnected = false;
    std::optional<PingPongMonitor> m_pingPong;
    Subscription m_pingPongStates;
    std::vector<Subscription> m_log;
};
