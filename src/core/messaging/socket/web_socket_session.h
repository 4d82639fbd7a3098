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
    // What nobody has read yet stays as it came, which takes the least room.
    struct ReceivedMessage {
        QByteArray bytes;
        QByteArrayView rest = bytes;
    };

    QSslSocket* connection() const;
    qint64 bytesOnTheirWay() const;
    void tellOfArrivals();
    void limitTo(qsizetype bytes);
    void endHostileConnection();
    void receive(const QByteArray& message);
    QByteArray withoutAnswers(const QByteArray& message);
    void decodeSoon();
    void decodeReceived();
    void decode(const RawPacket& raw);
    void endAfterLastPacket();

    std::shared_ptr<Clock> m_clock;
    QPointer<QWebSocket> m_socket;
    std::deque<ReceivedMessage> m_received;
    qsizetype m_receivedSize = 0;
    qsizetype m_limit = 0; // of what has been received and not read
    qint64 m_answersSize = 0; // to pings
    bool m_hasSentTooMuch = false;
    bool m_isHeld = true;
    Subscription m_nextDecoding;
    bool m_isDecoding = false; // or about to
    bool m_isDisconnected = false;
    std::optional<PingPongMonitor> m_pingPong;
    Subscription m_pings;
    std::vector<Subscription> m_log;
};
