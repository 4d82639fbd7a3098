#pragma once

#include "await.h"
#include "core/api/network_transport.h"
#include "core/messaging/protocol/incoming_packet_decoder.h"
#include "core/messaging/protocol/outgoing_packet_encoder.h"
#include "fakes/fake_http_transport.h"
#include "local_backend.h"
#include "split_message.h"

#include <QSslConfiguration>
#include <QTest>
#include <QWebSocket>

#include <algorithm>
#include <deque>

// A client of the messaging server that signs in and collects the received packets.
class Device {
public:
    Device(const LocalBackend& backend, quint32 number, std::optional<quint64> lastMessageId = {},
        const QString& password = QStringLiteral("orvo"),
        const QString& installation = QStringLiteral("device"))
        : m_number(number)
    {
        auto tls = QSslConfiguration::defaultConfiguration();
        tls.setCaCertificates(QSslCertificate::fromPath(backend.certificateFile()));
        socket.setSslConfiguration(tls);
        QObject::connect(&socket, &QWebSocket::binaryMessageReceived, &socket,
            [this](const QByteArray& message) {
                for (const auto& raw : splitMessage(message)) {
                    for (const auto& packet : decodePacket(raw).value())
                        packets.push_back(packet);
                }
            });
        socket.open(QUrl(QStringLiteral("wss://127.0.0.1:%1").arg(backend.messagingPort())));
        if (!waitUntil([&] { return socket.isValid(); }))
            qFatal("No connection: %s", qPrintable(socket.errorString()));
        send(LoginRequest{.userId = userId(number),
            .password = password,
            .installationId = installation,
            .lastMessageId = lastMessageId});
    }

    static ProtocolUserId userId(quint32 number)
    {
        return {SignInIdentityType::numerical, QString::number(number)};
    }

    void send(const ClientPacket& packet)
    {
        socket.sendBinaryMessage(frameRawPacket(encodePacket(packet).value()));
    }

    // Waits for the next packet of this type and drops all packets before it.
    template <class Packet>
    Packet next()
    {
        std::optional<Packet> found;
        const bool came = waitUntil([&] {
            while (!found && !packets.empty()) {
                if (const auto* packet = std::get_if<Packet>(&packets.front()))
                    found = *packet;
                packets.pop_front();
            }
            return found.has_value();
        });
        if (!came)
            qFatal("%u waits for a packet in vain", m_number);
        return *found;
    }

    // Sends a ping, waits for the pong and returns how many packets of this type have arrived. All
    // packets that the server sent before the pong are included.
    template <class Packet>
    qsizetype countUntilPong()
    {
        const auto pongs = [&] { return std::ranges::count_if(packets, is<QVPongMessage>); };
        const auto before = pongs();
        send(PingPacket());
        if (!waitUntil([&] { return pongs() > before; }))
            qFatal("%u waits for a pong in vain", m_number);
        return std::ranges::count_if(packets, is<Packet>);
    }

    QWebSocket socket;
    std::deque<ServerPacket> packets;

private:
    template <class Packet>
    static bool is(const ServerPacket& packet)
    {
        return std::holds_alternative<Packet>(packet);
    }

    quint32 m_number;
};

// The HTTP status of a reply and the service's own status.
struct ReplyStatus {
    int http = 0;
    int status = 0;

    bool operator==(const ReplyStatus&) const = default;
};

// The status is 0 if the connection was closed before the reply was complete.
inline HttpReply ask(
    const QString& address, const char* method, const QByteArray& body, const HttpHeaders& headers)
{
    const auto transport = std::make_shared<NetworkTransport>();
    return await(transport->send({method, QUrl::fromEncoded(address.toLatin1()), headers, body}))
        .value_or(HttpReply());
}

inline ReplyStatus call(const LocalBackend& backend, const QString& path, const char* method,
    const QByteArray& body, const QByteArray& authorization = {})
{
    const auto reply = ask(QStringLiteral("http://") + backend.address() + path, method, body,
        {{"Content-Type", "application/x-www-form-urlencoded"}, {"Authorization", authorization}});
    const auto result = QJsonDocument::fromJson(reply.body)[u"result"];
    return {reply.status, result[u"status"].toInt()};
}
