#pragma once

#include "core/messaging/protocol/raw_packet.h"
#include "core/messaging/socket/socket_session.h"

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
    void ping() override;
    void holdPackets(bool isHeld) override;
    void closeSession() override;
    bool hasSentTooMuch() const override { return m_hasSentTooMuch; }

private:
    // Messages are stored encoded until they are published, which takes the least memory.
    struct ReceivedMessage {
        QByteArray bytes;
        QByteArrayView rest = bytes;
    };

    QSslSocket* connection() const;
    qint64 unsentBytes() const;
    void watchArrivals();
    void limitTo(qsizetype bytes);
    void endHostileConnection();
    void receive(const QByteArray& message);
    QByteArray publishUrgentReplies(const QByteArray& message);
    void decodeSoon();
    void decodeReceived();
    void decode(const RawPacket& raw);
    void endAfterLastPacket();

    std::shared_ptr<Clock> m_clock;
    QPointer<QWebSocket> m_socket;
    std::deque<ReceivedMessage> m_received;
    qsizetype m_receivedSize = 0;
    qsizetype m_limit = 0; // max. m_receivedSize
    qint64 m_pongsSize = 0; // bytes of replies that QWebSocket has sent by itself; a lower bound
    bool m_hasSentTooMuch = false;
    bool m_isHeld = true;
    Subscription m_nextDecoding;
    bool m_isDecoding = false; // also while a slice is scheduled
    bool m_isDisconnected = false;
    std::optional<PingPongMonitor> m_pingPong;
    Subscription m_pings;
    std::vector<Subscription> m_log;
};
