/*
 * Runs one WebSocket connection to the messaging server: it frames and sends packets, and queues
 * received messages in encoded form until they are decoded in short slices and published. Until
 * releasePackets() is called, only answers to logins and pings are published on arrival, and the
 * rest waits in order. Listeners may close or drop the session during a publication, so the
 * receiving code keeps the object alive and checks m_socket again. After a disconnect, the state
 * becomes closed only when no decoding is under way.
 */
#include "core/messaging/web_socket_session.h"

#include "core/log/log.h"
#include "core/messaging/protocol/incoming_packet_decoder.h"
#include "core/messaging/protocol/outgoing_packet_encoder.h"
#include "core/messaging/protocol/packet_text.h"

#include <QCoreApplication>
#include <QElapsedTimer>
#include <QTimer>

using namespace std::chrono_literals;

static constexpr qsizetype megabyte = 1'048'576;
static constexpr qsizetype largestMessage = 16 * megabyte;
static constexpr qsizetype mostBeforeLogin = megabyte;
// Who was away for long finds tens of thousands of texts, which wait until the window stands.
static constexpr qsizetype mostWaiting = 64 * megabyte;

// Read at once, while everything else waits for the handlers of the user's session.
static bool isLoginAnswer(quint32 typeCode)
{
    using enum QVServerMessageType;
    switch (QVServerMessageType(typeCode)) {
    case messageTypeSrvLoginOkGeneric:
    case messageTypeSrvAccessToken:
    case messageTypeSrvLoginFailedGeneric:
    case messageTypeSrvLoginFailedDetail:
    // A pong that waited with the other packets would look like a missing reply to the ping
    // monitor.
    case messageTypePongGeneric:
        return true;
    default:
        return false;
    }
}

// The socket belongs to qApp, not to the session, so it can still send its last packets after the
// session is gone. The handlers are connected before open(), so they miss no signal.
WebSocketSession::WebSocketSession(
    const ServerAddress& address, const QSslConfiguration& tls, std::shared_ptr<Clock> clock)
    : m_clock(std::move(clock))
    , m_socket(new QWebSocket(QString(), QWebSocketProtocol::VersionLatest, qApp))
{
    QObject::connect(m_socket, &QWebSocket::connected, m_socket,
        [this] { m_socketStates.set(QVSocketSessionState::ready); });
    QObject::connect(m_socket, &QWebSocket::binaryMessageReceived, m_socket,
        [this](const QByteArray& message) { receive(message); });
    QObject::connect(m_socket, &QWebSocket::disconnected, m_socket, [this] {
        if (socketStates.value() == QVSocketSessionState::connecting)
            logWarning(
                QStringLiteral("WebSocketSession: no connection, ") + m_socket->errorString());
        m_isDisconnected = true;
        // The flag may already be set by receive(), whose abort() also leads here.
        m_hasSentTooMuch |= m_socket->closeCode() == QWebSocketProtocol::CloseCodeTooMuchData;
        endAfterLastPacket();
    });

    m_log.push_back(socketStates.subscribe([](QVSocketSessionState state) {
        static constexpr const char* names[]{"connecting", "ready", "closed"};
        logInfo(QStringLiteral("State changed: QVSocketSessionState.")
            + QLatin1StringView(names[int(state)]));
    }));
    m_log.push_back(pingPongStates.subscribe([](QVPingPongState state) {
        static constexpr const char* names[]{"pingSent", "pongReceived", "pongTimeout"};
        logInfo(QStringLiteral("PingPong state changed: QVPingPongState.")
            + QLatin1StringView(names[int(state)]));
    }));

    m_pingPong.emplace(m_clock, incomingPackets, [this] { sendOnSocketSession(PingPacket()); });
    m_pings = m_pingPong->states.subscribe(
        [this](QVPingPongState state) { m_pingPongStates.publish(state); });

    limitTo(mostBeforeLogin);
    QUrl url;
    url.setScheme(QStringLiteral("wss"));
    url.setHost(address.host);
    url.setPort(address.port);
    m_socket->setSslConfiguration(tls);
    m_socket->open(url);
}

WebSocketSession::~WebSocketSession()
{
    WebSocketSession::closeSession();
}

void WebSocketSession::sendOnSocketSession(const ClientPacket& packet)
{
    const std::expected<RawPacket, QString> raw = encodePacket(packet);
    if (!raw)
        logError(QStringLiteral("WebSocketSession: a packet can't be written: ") + raw.error());
    else if (socketStates.value() != QVSocketSessionState::ready)
        logWarning(QStringLiteral("WebSocketSession: a packet has no connection and is lost"));
    else
        m_socket->sendBinaryMessage(frameRawPacket(*raw));
}

void WebSocketSession::closeSession()
{
    if (!m_socket)
        return;
    // Clearing m_socket first makes a nested or second call return at once, and tells the decoding
    // code that the session is over.
    QWebSocket* socket = std::exchange(m_socket, nullptr);
    // The slots capture this, so they must be cut off before the socket outlives the session.
    socket->disconnect();
    m_pings = {};
    m_pingPong.reset();
    m_nextDecoding = {};
    m_received.clear();

    // The last packets are still on their way; a server that is gone isn't waited for long.
    if (socket->state() == QAbstractSocket::ConnectedState) {
        QObject::connect(socket, &QWebSocket::disconnected, socket, &QObject::deleteLater);
        QTimer::singleShot(5s, socket, &QObject::deleteLater);
        socket->close();
    } else {
        socket->deleteLater();
    }
    m_socketStates.set(QVSocketSessionState::closed);
}

// The same number limits the bytes that wait in total and, up to largestMessage, a single message.
// Before the login both limits are 1 MB; afterwards 64 MB may wait, but one message may have only
// 16 MB.
void WebSocketSession::limitTo(qsizetype bytes)
{
    m_limit = bytes;
    const auto message = quint64(std::min(bytes, largestMessage));
    m_socket->setMaxAllowedIncomingFrameSize(message);
    m_socket->setMaxAllowedIncomingMessageSize(message);
}

void WebSocketSession::receive(const QByteArray& message)
{
    const auto alive = shared_from_this(); // a listener may drop the session
    // Before the login, 700,000 counted bytes and a new message of 400,000 make 1,100,000, which
    // is more than 1,048,576, so the connection is aborted.
    m_receivedSize += message.size();
    if (m_receivedSize > m_limit) {
        // Set before abort(), because the disconnect can publish the closed state, and a listener
        // may then ask for the flag.
        m_hasSentTooMuch = true;
        logWarning(QStringLiteral("WebSocketSession: the server sends too much"));
        return m_socket->abort();
    }
    QByteArray unread = m_isReleased ? message : withoutLoginAnswers(message);
    if (!m_socket)
        return;
    m_received.emplace_back(std::move(unread));
    // m_isReleased is read again because a listener may have called releasePackets() in the
    // meantime. A running or scheduled slice will take the message by itself.
    if (m_isReleased && !m_isDecoding)
        decodeReceived();
}

void WebSocketSession::releasePackets()
{
    m_isReleased = true;
    if (!m_isDecoding)
        decodeReceived();
}

// Publishes the answers to the login.
QByteArray WebSocketSession::withoutLoginAnswers(const QByteArray& message)
{
    QByteArray others;
    others.reserve(message.size());
    QByteArrayView before = message;
    QByteArrayView rest = message;
    while (const std::optional<RawPacket> packet = takePacket(rest)) {
        // If 50 bytes are unread before a packet is taken and 30 after it, chopped(30) gives the
        // first 20, so the kept packet can be taken again later.
        if (isLoginAnswer(packet->typeCode))
            decode(*packet);
        else
            others += before.chopped(rest.size());
        before = rest;
    }
    return others;
}

// Many packets may come at once: the window gets its turn between them.
void WebSocketSession::decodeReceived()
{
    const auto alive = shared_from_this();
    m_isDecoding = true;
    QElapsedTimer time;
    time.start();
    while (!m_received.empty()) {
        if (time.elapsed() > 10) {
            // m_isDecoding stays true until the next slice, so that no second loop starts and a
            // disconnect doesn't close the session early.
            m_nextDecoding = m_clock->after(0ms, [this] { decodeReceived(); });
            return;
        }
        const QByteArray message = m_received.front().bytes; // stays if a listener ends the session
        if (const std::optional<RawPacket> packet = takePacket(m_received.front().rest)) {
            decode(*packet);
        } else {
            m_received.pop_front();
            m_receivedSize -= message.size();
        }
    }
    m_isDecoding = false;
    endAfterLastPacket();
}

void WebSocketSession::decode(const RawPacket& raw)
{
    const std::expected<std::vector<ServerPacket>, QString> packets = decodePacket(raw);
    if (!packets) {
        logWarning(QStringLiteral("WebSocketSession: a packet of type %1 can't be read: %2")
                .arg(raw.typeCode)
                .arg(packets.error()));
        return;
    }
    for (const ServerPacket& packet : *packets) {
        if (std::holds_alternative<QVUnknownMessage>(packet))
            logDebug(QStringLiteral("WebSocketSession: nobody reads ") + packetText(packet));
        if (!m_socket)
            return; // a listener has closed the session
        if (std::holds_alternative<QVLoginOkMessage>(packet))
            limitTo(mostWaiting);
        m_incomingPackets.publish(packet);
    }
}

// Called after the disconnect and whenever the queue has been emptied, so the later of the two
// closes the session. If m_socket is null, closeSession() has already taken over.
void WebSocketSession::endAfterLastPacket()
{
    if (m_isDisconnected && !m_isDecoding && m_socket) {
        m_pingPong.reset();
        m_socketStates.set(QVSocketSessionState::closed);
    }
}
