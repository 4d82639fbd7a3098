#include "core/messaging/socket/web_socket_session.h"

#include "core/log/log.h"
#include "core/messaging/protocol/incoming_packet_decoder.h"
#include "core/messaging/protocol/outgoing_packet_encoder.h"
#include "core/messaging/protocol/packet_text.h"

#include <QCoreApplication>
#include <QElapsedTimer>
#include <QTimer>

#include <linux/sockios.h>
#include <sys/ioctl.h>

using namespace std::chrono_literals;

static constexpr qsizetype megabyte = 1'048'576;
// QWebSocket can't skip a message that is too long, and the server would send it again after each
// login.
static constexpr qsizetype maxMessageSize = 64 * megabyte;
static constexpr qsizetype maxPongsSize = 16 * megabyte;
static constexpr qsizetype maxFrameHeader = 14;
static constexpr qsizetype maxBeforeLogin = megabyte;
// After a long absence tens of thousands of texts arrive. They wait until the window is shown.
static constexpr qsizetype maxWaiting = 100 * megabyte;

static qsizetype sizeOf(const QByteArray& message)
{
    static constexpr qsizetype recordSize = 100;
    return recordSize + message.size();
}

// Replies to logins and pings are published even while packets are held.
static bool isUrgentReply(quint32 typeCode)
{
    using enum QVServerMessageType;
    switch (QVServerMessageType(typeCode)) {
    case messageTypeSrvLoginOkGeneric:
    case messageTypeSrvAccessToken:
    case messageTypeSrvLoginFailedGeneric:
    case messageTypeSrvLoginFailedDetail:
    case messageTypePongGeneric:
        return true;
    default:
        return false;
    }
}

WebSocketSession::WebSocketSession(
    const ServerAddress& address, const QSslConfiguration& tls, std::shared_ptr<Clock> clock)
    : m_clock(std::move(clock))
    , m_socket(new QWebSocket(QString(), QWebSocketProtocol::VersionLatest, qApp))
{
    QObject::connect(m_socket, &QWebSocket::connected, m_socket,
        [this] { m_socketStates.set(QVSocketSessionState::ready); });
    QObject::connect(m_socket, &QWebSocket::binaryMessageReceived, m_socket,
        [this](const QByteArray& message) { receive(message); });
    // QWebSocket replies to the server's WebSocket pings by itself. If the server doesn't read the
    // replies, they would fill the memory.
    QObject::connect(m_socket, &QWebSocket::bytesWritten, m_socket, [this](qint64 size) {
        m_pongsSize += size;
        if (m_pongsSize > std::min(m_limit, maxPongsSize))
            endHostileConnection();
    });
    QObject::connect(m_socket, &QWebSocket::disconnected, m_socket, [this] {
        if (socketStates.value() == QVSocketSessionState::connecting)
            logWarning(QStringLiteral("Can't connect to the messaging server: ")
                + m_socket->errorString());
        m_isDisconnected = true;
        m_hasSentTooMuch |= m_socket->closeCode() == QWebSocketProtocol::CloseCodeTooMuchData;
        endAfterLastPacket();
    });

    m_log.push_back(socketStates.subscribe([](QVSocketSessionState state) {
        static constexpr const char* names[]{"connecting", "ready", "closed"};
        logInfo(QStringLiteral("State changed: QVSocketSessionState.")
            + QLatin1StringView(names[int(state)]));
    }));
    m_log.push_back(pingPongStates.subscribe([last = QVPingPongState()](auto state) mutable {
        if (std::exchange(last, state) == state)
            return;
        static constexpr const char* names[]{"pingSent", "pongReceived", "pongTimeout"};
        logInfo(QStringLiteral("PingPong state changed: QVPingPongState.")
            + QLatin1StringView(names[int(state)]));
    }));

    m_pingPong.emplace(
        m_clock, incomingPackets, arrivals, [this] { sendOnSocketSession(PingPacket()); },
        [this] { return unsentBytes(); });
    m_pings = m_pingPong->states.subscribe(
        [this](QVPingPongState state) { m_pingPongStates.publish(state); });

    limitTo(maxBeforeLogin);
    QUrl url;
    url.setScheme(QStringLiteral("wss"));
    url.setHost(address.host);
    url.setPort(address.port);
    m_socket->setSslConfiguration(tls);
    m_socket->open(url);
    watchArrivals();
}

WebSocketSession::~WebSocketSession()
{
    WebSocketSession::closeSession();
}

void WebSocketSession::sendOnSocketSession(const ClientPacket& packet)
{
    const std::expected<RawPacket, QString> raw = encodePacket(packet);
    if (!raw)
        logError(QStringLiteral("A packet can't be encoded: ") + raw.error());
    else if (socketStates.value() != QVSocketSessionState::ready)
        logWarning(QStringLiteral("A packet is lost because there is no connection"));
    else
        m_pongsSize -= m_socket->sendBinaryMessage(frameRawPacket(*raw)) + maxFrameHeader;
}

void WebSocketSession::ping()
{
    if (m_pingPong)
        m_pingPong->ping();
}

QSslSocket* WebSocketSession::connection() const
{
    return m_socket->findChild<QSslSocket*>();
}

// QSslSocket signals only complete TLS records of up to 16 KB, which take long on a slow
// connection. The QTcpSocket inside it signals all received bytes.
void WebSocketSession::watchArrivals()
{
    const QSslSocket* connection = this->connection();
    const auto* plain = connection ? connection->findChild<QTcpSocket*>() : nullptr;
    if (!plain)
        return; // TLS isn't available, so the socket can't connect
    QObject::connect(plain, &QIODevice::readyRead, m_socket,
        [arrivals = m_arrivals, sinceLast = QElapsedTimer()]() mutable {
            if (sinceLast.isValid() && !sinceLast.hasExpired(1000))
                return;
            sinceLast.start();
            arrivals.publish({});
        });
}

// The bytes in Qt's buffers and those in the system's queue that the server hasn't acknowledged.
qint64 WebSocketSession::unsentBytes() const
{
    const QSslSocket* connection = this->connection();
    int queued = 0;
    if (!connection || ioctl(int(connection->socketDescriptor()), SIOCOUTQ, &queued) != 0)
        return 0;
    return connection->bytesToWrite() + connection->encryptedBytesToWrite() + queued;
}

void WebSocketSession::closeSession()
{
    if (!m_socket)
        return;
    QWebSocket* socket = std::exchange(m_socket, nullptr);
    socket->disconnect();
    m_pings = {};
    m_pingPong.reset();
    m_nextDecoding = {};
    m_received.clear();

    // The last packets are still being sent. If the server doesn't respond, the socket is deleted
    // after five seconds.
    if (socket->state() == QAbstractSocket::ConnectedState) {
        QObject::connect(socket, &QWebSocket::disconnected, socket, &QObject::deleteLater);
        QTimer::singleShot(5s, socket, &QObject::deleteLater);
        socket->close();
    } else {
        socket->deleteLater();
    }
    m_socketStates.set(QVSocketSessionState::closed);
}

void WebSocketSession::limitTo(qsizetype bytes)
{
    m_limit = bytes;
    const qsizetype message = std::min(bytes, maxMessageSize);
    m_socket->setReadBufferSize(message + megabyte);
    m_socket->setMaxAllowedIncomingFrameSize(quint64(message));
    m_socket->setMaxAllowedIncomingMessageSize(quint64(message));
}

void WebSocketSession::endHostileConnection()
{
    m_hasSentTooMuch = true;
    logWarning(QStringLiteral("Closed the connection because the server sent too much data"));
    m_socket->abort();
}

void WebSocketSession::receive(const QByteArray& message)
{
    const auto alive = shared_from_this(); // a listener may drop the session
    m_receivedSize += sizeOf(message);
    if (m_receivedSize > m_limit)
        return endHostileConnection();
    QByteArray unread = m_isHeld ? publishUrgentReplies(message) : message;
    if (!m_socket)
        return;
    if (m_limit > maxBeforeLogin) // before the login, published replies count towards the limit
        m_receivedSize += sizeOf(unread) - sizeOf(message);
    m_received.emplace_back(std::move(unread));
    decodeSoon();
}

void WebSocketSession::holdPackets(bool isHeld)
{
    m_isHeld = isHeld;
    decodeSoon();
}

// Publishes the urgent replies in `message` and returns the remaining packets.
QByteArray WebSocketSession::publishUrgentReplies(const QByteArray& message)
{
    QByteArray others;
    others.reserve(message.size());
    QSet<quint32> published; // further replies of the same type aren't urgent
    QByteArrayView before = message;
    QByteArrayView rest = message;
    while (const std::optional<RawPacket> packet = takePacket(rest)) {
        if (isUrgentReply(packet->typeCode) && !published.contains(packet->typeCode)) {
            published.insert(packet->typeCode);
            decode(*packet);
        } else {
            others += before.chopped(rest.size());
        }
        before = rest;
    }
    return others;
}

// Decodes in slices, so that the window stays responsive when many packets arrive at once.
void WebSocketSession::decodeSoon()
{
    if (!std::exchange(m_isDecoding, true))
        m_nextDecoding = m_clock->after(0ms, [this] { decodeReceived(); });
}

void WebSocketSession::decodeReceived()
{
    const auto alive = shared_from_this();
    QElapsedTimer time;
    time.start();
    while (!m_received.empty() && !m_isHeld) {
        if (time.elapsed() > 10) {
            m_isDecoding = false;
            return decodeSoon();
        }
        const QByteArray message
            = m_received.front().bytes; // a copy: listeners may end the session
        if (const std::optional<RawPacket> packet = takePacket(m_received.front().rest)) {
            decode(*packet);
        } else {
            m_received.pop_front();
            m_receivedSize -= sizeOf(message);
        }
    }
    m_isDecoding = false;
    endAfterLastPacket();
}

void WebSocketSession::decode(const RawPacket& raw)
{
    const std::expected<std::vector<ServerPacket>, QString> packets = decodePacket(raw);
    if (!packets) {
        logWarning(QStringLiteral("A packet of type %1 can't be read: %2")
                .arg(raw.typeCode)
                .arg(packets.error()));
        return;
    }
    for (const ServerPacket& packet : *packets) {
        if (std::holds_alternative<QVUnknownMessage>(packet))
            logDebug(QStringLiteral("Ignored: ") + packetText(packet));
        if (!m_socket)
            return; // a listener has closed the session
        if (std::holds_alternative<QVLoginOkMessage>(packet))
            limitTo(maxWaiting);
        m_incomingPackets.publish(packet);
    }
}

void WebSocketSession::endAfterLastPacket()
{
    if (m_isDisconnected && !m_isDecoding && m_socket) {
        m_pingPong.reset();
        m_socketStates.set(QVSocketSessionState::closed);
    }
}
