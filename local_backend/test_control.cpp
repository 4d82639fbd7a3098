/*
 * Lets tests disturb the backend through HTTP routes of their own. Some routes act at once, such
 * as closing sockets or changing a conference, while others queue a command that waits for a
 * matching packet or request. The hooks set at the end of the constructor look for such commands
 * whenever the servers handle traffic, so a test must queue a command before the traffic that it
 * should affect. The hooks also record what clients send, and tests collect it with GET /received.
 */
#include "test_control.h"

#include <QJsonDocument>
#include <QPointer>
#include <QTcpSocket>
#include <QWebSocket>

#include <algorithm>

using namespace Qt::StringLiterals;

// A body that is no JSON object gives an empty command.
static QJsonObject commandOf(const Request& request)
{
    return QJsonDocument::fromJson(request.body).object();
}

// Removes and returns the first command that `fits` accepts. Each command is used once.
static std::optional<QJsonObject> takeFirst(QList<QJsonObject>& commands, const auto& fits)
{
    const auto found = std::ranges::find_if(commands, fits);
    if (found == commands.end())
        return std::nullopt;
    auto command = *found;
    commands.erase(found);
    return command;
}

// The handlers keep the services themselves and not `backend`, so the services must outlive this
// object, but the Backend object needn't.
TestControl::TestControl(const Backend& backend)
    : m_messaging(backend.messaging)
    , m_rest(backend.rest)
{
    m_control.route("POST", u"/packets"_s, [this](const Request& request) {
        m_packets.append(commandOf(request));
        return Reply();
    });
    m_control.route("POST", u"/late"_s, [this](const Request& request) {
        m_deferred.append(commandOf(request));
        return Reply();
    });
    m_control.route("POST", u"/requests"_s, [this](const Request& request) {
        m_requests.append(commandOf(request));
        return Reply();
    });
    // Without a "number" the action runs for all sessions, also those where nobody is signed in.
    // With one, it runs for each session of that account. The routes below copy this lambda,
    // because it is local to the constructor.
    const auto forSessionsOf = [this](const QJsonObject& command, const auto& action) {
        for (const auto& session : m_messaging.sessions()) {
            const auto number = command[u"number"_s];
            const bool isSelected = number.isUndefined()
                || (session->account && session->account->number == number.toInteger());
            if (isSelected)
                action(*session->socket);
        }
    };
    m_control.route("POST", u"/cut"_s, [=](const Request& request) {
        // Drops the connection without the closing handshake, as a network failure would.
        forSessionsOf(commandOf(request), [](QWebSocket& socket) { socket.abort(); });
        return Reply();
    });
    m_control.route("POST", u"/send"_s, [=](const Request& request) {
        const auto command = commandOf(request);
        const auto message = QByteArray::fromHex(command[u"hex"_s].toString().toLatin1());
        forSessionsOf(command, [&](QWebSocket& socket) { socket.sendBinaryMessage(message); });
        return Reply();
    });
    m_control.route(
        "POST", u"/members"_s, [this, &company = backend.company](const Request& request) {
            const auto command = commandOf(request);
            // The id is hexadecimal text: "1f" finds conference 31. An unknown conference changes
            // nothing, and a missing list leaves that part as it is.
            auto* conference = company.findConference(
                command[u"conference"_s].toString().toULongLong(nullptr, 16));
            if (conference && command.contains(u"admins"_s))
                m_messaging.conferences().changeAdmins(
                    *conference, numbersFromJson(command[u"admins"_s]));
            if (conference && command.contains(u"members"_s))
                m_messaging.conferences().changeMembers(
                    *conference, numbersFromJson(command[u"members"_s]));
            return Reply();
        });
    m_control.route("POST", u"/close"_s, [&media = backend.media](const Request& request) {
        media.closeRoom(commandOf(request)[u"room"_s].toString());
        return Reply();
    });
    m_control.route("POST", u"/extras"_s, [&media = backend.media](const Request& request) {
        const auto command = commandOf(request);
        QList<Extra> extras;
        for (const auto& value : command[u"people"_s].toArray()) {
            const auto person = value.toObject();
            auto& extra = extras.emplaceBack(Extra{QString::number(person[u"number"_s].toInteger()),
                person[u"name"_s].toString(), {}});
            // Without a "level" the default of Extra stays, which differs from sending 0 if the
            // field is optional.
            if (person.contains(u"level"_s))
                extra.level = float(person[u"level"_s].toDouble());
        }
        media.setExtras(command[u"room"_s].toString(), extras);
        return Reply();
    });
    m_control.route("GET", u"/admission/([\\w-]+)/(\\d+)/(\\d+)"_s,
        [&media = backend.media](const Request& request) {
            const auto token = media.tokenFor(
                {request.parts[0], request.parts[1], {}, {}}, request.parts[2].toInt());
            return jsonReply({{u"token"_s, QString::fromLatin1(token)}});
        });
    m_control.route("GET", u"/received"_s, [this](const Request&) {
        // Empties the record, so each request returns only what has arrived since the previous
        // one.
        return jsonReply({{u"received"_s, std::exchange(m_received, {})}});
    });
    m_control.route("GET", u"/sent"_s, [&outbox = backend.outbox](const Request&) {
        return jsonReply({{u"sent"_s, outbox.takeSent()}});
    });

    // The hook returns true if the server should send the frame as usual, and disturbPacket()
    // returns true if it has dealt with it, hence the negation.
    m_messaging.beforeSending
        = [this](Session& session, const Frame& frame) { return !disturbPacket(session, frame); };
    m_messaging.onReceived = [this](const Session& session, const QByteArray& message) {
        // Number 0 marks messages from a session where nobody is signed in.
        const auto number = session.account ? session.account->number : 0;
        m_received.append(QJsonObject{
            {u"number"_s, qint64(number)}, {u"hex"_s, QString::fromLatin1(message.toHex())}});
    };
    // One command from /late defers one frame of its type.
    m_messaging.isDeferred = [this](const Frame& frame) {
        return takeFirst(m_deferred, [&](const QJsonObject& packet) {
            return packet[u"type"_s].toInteger() == frame.type;
        }).has_value();
    };
    m_rest.interceptRequest = [this](const Request& request, QTcpSocket* socket) {
        return disturbRequest(request, socket);
    };
    m_rest.abortAfter = [this](const Request& request) { return abortAfter(request); };
}

// Repeats the packet as fast as the client reads it, until the connection closes.
static void sendEndlessly(QWebSocket* socket, const Frame& frame)
{
    // Joins 1000 copies into one message and stops at about 10 MB of unsent data, so memory stays
    // limited if the client reads slowly. A frame of 50 bytes makes messages of 50,000 bytes, and
    // about 200 of them reach the limit.
    const auto send = [socket, message = frame.bytes().repeated(1000)] {
        while (socket->isValid() && socket->bytesToWrite() < 10'000'000)
            socket->sendBinaryMessage(message);
    };
    // Refills the buffer whenever data has left it. The queued connection lets `send` return first
    // and keeps it from being called inside itself.
    QObject::connect(socket, &QWebSocket::bytesWritten, socket, send, Qt::QueuedConnection);
    send();
}

// Appends a second text field. Decoders use the last value of a repeated field.
static Frame withLongText(const Frame& frame, qsizetype length)
{
    return {frame.type, frame.payload + FieldWriter().text(5, QByteArray(length, 'a')).bytes};
}

// Returns true if a command was used up, and the server then doesn't send the frame itself. The
// keys can be combined, and a command with only a "type" drops the packet.
bool TestControl::disturbPacket(Session& session, const Frame& frame)
{
    const auto command = takeFirst(m_packets,
        [&](const QJsonObject& packet) { return packet[u"type"_s].toInteger() == frame.type; });
    if (!command)
        return false;
    auto* socket = session.socket.get();
    if ((*command)[u"endless"_s].toBool())
        sendEndlessly(socket, frame);
    if (command->contains(u"text"_s))
        socket->sendBinaryMessage(withLongText(frame, (*command)[u"text"_s].toInteger()).bytes());
    if (command->contains(u"delay"_s)) {
        // Copies the frame, because the reference may not last until the timer fires. With the
        // socket as context, the timer does nothing once the socket is deleted.
        QTimer::singleShot((*command)[u"delay"_s].toInt(), socket,
            [=] { socket->sendBinaryMessage(frame.bytes()); });
    }
    return true;
}

bool TestControl::disturbRequest(const Request& request, QTcpSocket* socket)
{
    QJsonObject headers;
    for (const auto& [name, value] : request.headers.asKeyValueRange())
        headers[QString::fromLatin1(name)] = QString::fromUtf8(value);
    // Recorded before looking for a command, so undisturbed requests are listed too.
    m_received.append(QJsonObject{
        {u"method"_s, QString::fromLatin1(request.method)},
        {u"path"_s, request.path},
        {u"query"_s, request.query.toString(QUrl::FullyEncoded)},
        {u"headers"_s, headers},
        {u"body"_s, QString::fromUtf8(request.body)},
    });

    const auto command = takeFirst(m_requests, [&](const QJsonObject& disturbed) {
        // Compares only the end of the path, so "/thumbnail/abc" fits "/peeks/thumbnail/abc". A
        // command without a "path" fits any request.
        return request.path.endsWith(disturbed[u"path"_s].toString());
    });
    if (!command)
        return false;
    if ((*command)[u"cut"_s].toBool()) {
        // Send half of a reply: if nothing arrives, HTTP clients repeat the request silently.
        RestServer::answer(
            socket, request.method == "GET" ? m_rest.replyTo(request) : Reply(), true);
        return true;
    }
    // The real handler runs even if "status" replaces its reply, so its changes to the backend
    // stay.
    auto reply = m_rest.replyTo(request);
    if (command->contains(u"status"_s)) {
        reply = {.status = (*command)[u"status"_s].toInt(),
            .body = QJsonDocument((*command)[u"body"_s].toObject()).toJson()};
    }
    // Comes after "status", so both can be used together: the status is kept and the body becomes
    // that many spaces.
    if (command->contains(u"size"_s))
        reply.body = QByteArray((*command)[u"size"_s].toInteger(), ' ');
    // Without a "delay" this is 0 and the reply goes out in the next round of the event loop.
    QTimer::singleShot(
        (*command)[u"delay"_s].toInt(), socket, [=] { RestServer::answer(socket, reply); });
    return true;
}

qint64 TestControl::abortAfter(const Request& request)
{
    // Takes only commands with "stopAfter" and leaves the others in the shared queue for
    // disturbRequest(). Without a match the result is -1, which can't be confused with stopping
    // after 0.
    const auto command = takeFirst(m_requests, [&](const QJsonObject& disturbed) {
        return disturbed.contains(u"stopAfter"_s)
            && request.path.endsWith(disturbed[u"path"_s].toString());
    });
    return command ? (*command)[u"stopAfter"_s].toInteger() : -1;
}
