/*
 * Accepts WebSocket connections over TLS on the local host and keeps a Session for each, which has
 * no account until its login is accepted. Incoming messages are split into frames: pings and
 * logins are answered directly, while other frames need an account before they are dispatched by
 * type. A text is stored through the Company, acknowledged to its sender and delivered to the
 * other connected devices concerned, and it stays on the receivers' waiting lists until it is
 * acknowledged. Sequence numbers belong to one connection, so an acknowledgement is translated
 * back to a message id through the session that it arrives on.
 */
#include "messaging_server.h"

#include <QSslSocket>
#include <QUuid>
#include <QWebSocket>

#include <algorithm>

using namespace Qt::StringLiterals;

// The packet types that clients send.
enum ClientPacket : quint32 {
    ping = 8,
    presenceRequest = 13,
    publicDirectoryRequest = 20,
    text = 125,
    login = 131,
    acknowledgement = 134,
    conferenceText = 141,
    readNotice = 153,
    statusChange = 167,
};

MessagingServer::MessagingServer(Company& company, ContactLists& contacts)
    : m_company(company)
    , m_contacts(contacts)
    , m_server(u"Orvo local back end"_s, QWebSocketServer::NonSecureMode)
{
    // Send small packets without delay, like the real services.
    connect(&m_tcpServer, &QSslServer::startedEncryptionHandshake, this,
        [](QSslSocket* socket) { socket->setSocketOption(QAbstractSocket::LowDelayOption, 1); });
    // m_tcpServer does the TLS part and hands over decrypted sockets, which is why m_server runs
    // in NonSecureMode. The loop empties the queue, as several connections may be pending.
    connect(&m_tcpServer, &QTcpServer::pendingConnectionAvailable, this, [this] {
        while (auto* socket = m_tcpServer.nextPendingConnection())
            m_server.handleConnection(socket);
    });
    connect(&m_server, &QWebSocketServer::newConnection, this, &MessagingServer::accept);
}

bool MessagingServer::listen(const QSslConfiguration& certificate, quint16 port)
{
    m_tcpServer.setSslConfiguration(certificate);
    return m_tcpServer.listen(QHostAddress::LocalHost, port);
}

// Skips as many characters as "IMToken " has and looks up the rest. A token that isn't in the hash
// gives null.
Account* MessagingServer::accountOfToken(const QByteArray& authorization) const
{
    return m_tokens.value(QString::fromLatin1(authorization.mid(qstrlen("IMToken "))));
}

void MessagingServer::signOut(const Account& account)
{
    // Each login creates its own token, so an account can have several; they are found by account,
    // not by key.
    m_tokens.removeIf(
        [&](std::pair<const QString&, Account*&> token) { return token.second == &account; });
    // Closing a socket doesn't change m_sessions during this loop, because close(Session*) runs
    // from a queued connection.
    for (const auto& session : m_sessions) {
        if (session->account == &account)
            session->socket->close();
    }
}

void MessagingServer::accept()
{
    // The session lives on the heap, so the reference captured below stays valid when the vector
    // grows or moves its elements.
    auto& session = *m_sessions.emplace_back(std::make_unique<Session>());
    session.socket.reset(m_server.nextPendingConnection());
    // Like the real server, closes the connection when a message is longer.
    session.socket->setMaxAllowedIncomingMessageSize(16 * 1024 * 1024);
    connect(session.socket.get(), &QWebSocket::binaryMessageReceived, this,
        [this, &session](const QByteArray& message) {
            if (onReceived)
                onReceived(session, message);
            // One WebSocket message can contain several frames. If one of them closes the socket,
            // the session still exists for the rest of the loop, since its removal is queued.
            for (const auto& frame : framesOf(message))
                receive(session, frame);
        });
    // Queued, because close() deletes the socket, which is still emitting the signal.
    connect(
        session.socket.get(), &QWebSocket::disconnected, this,
        [this, &session] { close(&session); }, Qt::QueuedConnection);
    send(session, frames::welcome());
}

void MessagingServer::close(Session* session)
{
    // Copied out of the session, which may be destroyed below before the account is used for the
    // last time.
    auto* account = session->account;
    if (account) {
        // The time is kept per device, so that sendInitialState() can send the read marks that
        // this device missed.
        account->lastOnline[session->installationId] = frames::now();
        m_company.changed();
    }
    const auto closed
        = std::ranges::find_if(m_sessions, [&](const auto& open) { return open.get() == session; });
    // Moves the whole session away, because handle() later needs its account and installation id.
    // This leaves a null pointer in m_sessions, which must be erased right after.
    if (account && !session->deferred.isEmpty())
        m_closedSessions.push_back(std::move(*closed));
    m_sessions.erase(closed);
    // Deferred packets normally wait for the next login. If the account is still online, they are
    // handled now.
    if (account && isOnline(*account))
        handleDeferred(*account);
    else if (account)
        publishPresence(*account);
}

bool MessagingServer::trySend(Session& session, const Frame& frame)
{
    // A packet that the hook holds back counts as not sent, as does one of which the socket takes
    // no bytes.
    return (!beforeSending || beforeSending(session, frame))
        && session.socket->sendBinaryMessage(frame.bytes()) > 0;
}

// Goes through sendEvent(), so it uses up a sequence number on each connection it reaches,
// although the frame is built without it.
void MessagingServer::sendTo(quint32 number, const Frame& frame)
{
    sendEvent(number, [&](quint32) { return frame; });
}

// Builds the frame anew for each device, because each connection counts for itself: with counters
// at 5 and 12, the two devices get 5 and 12.
void MessagingServer::sendEvent(quint32 number, const std::function<Frame(quint32)>& frame)
{
    for (const auto& session : m_sessions) {
        if (session->account && session->account->number == number)
            send(*session, frame(session->nextSeq++));
    }
}

// The order of the checks matters: a ping or login must work before there is an account, and all
// code from handle() on relies on session.account not being null.
void MessagingServer::receive(Session& session, const Frame& frame)
{
    if (frame.type == ping)
        return send(session, frames::pong());
    if (frame.type == login)
        return logIn(session, FieldReader(frame.payload));
    if (!session.account)
        return session.socket->close();
    if (isDeferred && isDeferred(frame))
        return session.deferred.append(frame);
    handle(session, frame);
}

// Replays the packets in the order of their arrival. It calls handle() and not receive(), so they
// can't be deferred again. Replies to the closed connection are lost, but changes of the stored
// data and packets to other sessions take effect.
void MessagingServer::handleDeferred(const Account& account)
{
    const auto isOfAccount
        = [&](const std::unique_ptr<Session>& closed) { return closed->account == &account; };
    for (const auto& closed : m_closedSessions) {
        if (isOfAccount(closed)) {
            for (const auto& frame : closed->deferred)
                handle(*closed, frame);
        }
    }
    std::erase_if(m_closedSessions, isOfAccount);
}

void MessagingServer::handle(Session& session, const Frame& frame)
{
    switch (frame.type) {
    case text:
    case conferenceText:
        handleText(session, frame.type, FieldReader(frame.payload));
        break;
    case acknowledgement:
        handleAcknowledgement(session, FieldReader(frame.payload));
        break;
    case readNotice:
        handleReadNotice(session, FieldReader(frame.payload));
        break;
    case statusChange:
        handleStatusChange(session, FieldReader(frame.payload));
        break;
    case presenceRequest:
        // A number without an account gets no reply.
        if (const auto* account = m_company.find(readU32(frame.payload, 0)))
            sendPeople(session, {account});
        break;
    case publicDirectoryRequest:
        send(session, frames::publicDirectoryEntry(*session.account));
        break;
    default:
        // The conferences get all types not listed above; the type is logged only if they don't
        // handle it either.
        if (!m_conferences.handle(session, frame))
            qInfo("No handler for packets of type %u", frame.type);
    }
}

// Checks the user, the password, a refusal set for the account and the device, in this order, and
// stops at the first failure. A refused login leaves the connection open, so the client can send
// another login on it.
void MessagingServer::logIn(Session& session, const FieldReader& login)
{
    auto* account = m_company.find(textOfUserId(login.text(2)));
    if (!account)
        return send(session, frames::loginFailedReasonOnly(int(Refusal::password)));
    if (account->password != QString::fromUtf8(login.text(35)))
        return send(session, frames::loginFailed(int(Refusal::password), 0, {}));
    if (account->refusal)
        return send(session, frames::loginFailed(account->refusal, account->number, {}));

    const auto installationId = QString::fromUtf8(login.text(29));
    // An account without a code channel needs no confirmation. Otherwise the device must already
    // be among the account's installations.
    const bool isConfirmed
        = account->codeChannel.isEmpty() || account->installations.contains(installationId);
    if (!isConfirmed) {
        // The callback must be set before such a login arrives, since calling an empty
        // std::function throws an exception.
        sendVerificationCode(*account);
        return send(session,
            frames::loginFailed(
                int(Refusal::needVerification), account->number, account->codeChannel));
    }

    // The exchange tells whether this is the first login, so the change is reported only once.
    if (!std::exchange(account->isActive, true))
        m_company.changed();
    // From here on, the loops over m_sessions treat this connection as a device of the account.
    session.account = account;
    session.installationId = installationId;
    const auto token = QUuid::createUuid().toString(QUuid::Id128);
    // The token outlives the connection: close() leaves it in the hash, and signOut() removes it.
    m_tokens[token] = account;
    session.token = token;
    send(session, frames::loginOk(account->number));
    // A login without field 28 must differ from one that sends 0, hence the optional.
    const auto lastKnown = login.has(28) ? std::optional(login.number(28)) : std::nullopt;
    for (const auto& message : m_company.messagesFor(*account, lastKnown))
        deliver(session, message, frames::text | frames::queued);
    send(session, frames::accessToken(token));
    sendInitialState(session);
    publishPresence(*account);
    // Comes last, when the new connection has its initial state. The session is already in
    // m_sessions, so a replayed text from another device of the user reaches it too.
    handleDeferred(*account);
}

// Sends what a client needs after its login: presence, invitations, conferences and read marks.
void MessagingServer::sendInitialState(Session& session)
{
    const auto& self = *session.account;
    auto& list = m_contacts.of(self.number);
    sendPeople(session, peopleOn(list, -1));
    list.announced = list.version;
    send(session, frames::profileVersions({&self}));
    send(session, frames::accountAttributes(self));
    for (const auto& invitation : m_company.invitations) {
        if (invitation.receiver == self.number)
            send(session, frames::invitation(invitation, session.nextSeq++, false));
    }
    for (const auto& conference : m_company.conferences) {
        if (conference.members.contains(self.number))
            send(session, frames::conferenceInfo(conference, 0));
    }
    // A device that was never online has no entry and gets 0, so marks of any time from 0 on are
    // sent.
    sendReadMarks(session, self.lastOnline.value(session.installationId));
    for (const auto& callback : onSignedIn)
        callback(session);
}

void MessagingServer::sendReadMarks(Session& session, qint64 since)
{
    for (const auto& mark : m_company.readMarks) {
        // Includes marks made at the very moment of the disconnection: for a device last online at
        // 5000, one of 5000 is sent and one of 4999 isn't.
        if (mark.time >= since)
            sendReadMark(session, mark);
    }
}

// Validates the text, looks for an earlier copy, stores it, acknowledges it and then delivers it.
// Errors and acknowledgements repeat the client's own number `seq`, so that it can match them to
// its text.
void MessagingServer::handleText(Session& session, quint32 type, const FieldReader& text)
{
    const auto seq = quint32(text.number(3));
    Message message{.sender = session.account->number, .text = QString::fromUtf8(text.text(5))};
    QList<quint32> receivers;
    if (type == conferenceText) {
        const auto* conference = m_company.findConference(text.number(10));
        if (!conference || !conference->isActiveMember(message.sender))
            return send(session, frames::error(frames::otherReason, session.nextSeq++, type, seq));
        message.conference = conference->id;
        receivers = conference->members;
        receivers.removeOne(message.sender);
    } else {
        const auto* receiver = m_company.find(textOfUserId(text.text(1)));
        if (!receiver)
            return send(session, frames::error(frames::otherReason, session.nextSeq++, type, seq));
        if (receiver->contactsOnly)
            return send(session, frames::error(frames::contactsOnly, session.nextSeq++, type, seq));
        message.receiver = receiver->number;
        // A text to oneself has no receivers and isn't put on a waiting list, but the loop at the
        // end still delivers it to the user's other devices.
        if (message.receiver != message.sender)
            receivers = {message.receiver};
    }

    // Looks for a resent text, also from an earlier connection of the device. The number alone
    // doesn't decide: 7 with "hi" twice is one message, but 7 with "hi" and then 7 with "bye" are
    // two.
    const auto same = std::ranges::find_if(m_acceptedTexts, [&](const AcceptedText& earlier) {
        return earlier.installationId == session.installationId && earlier.seq == seq
            && earlier.message.sender == message.sender
            && earlier.message.conference == message.conference
            && earlier.message.receiver == message.receiver && earlier.message.text == message.text;
    });
    if (same != m_acceptedTexts.end())
        return acknowledgeText(session, *same);

    // The returned message is the stored one; its id is used from here on.
    message = m_company.addMessage(message);
    for (const auto receiver : receivers) {
        if (auto* account = m_company.find(receiver)) // null for members without an account here
            account->waiting.append(message.id);
    }
    m_acceptedTexts.push_back({session.installationId, seq, message});
    // Bounds the memory. The 1001st text drops the oldest one, which would then be stored as new
    // if it were resent.
    if (m_acceptedTexts.size() > 1000)
        m_acceptedTexts.pop_front();
    acknowledgeText(session, m_acceptedTexts.back());
    for (const auto& other : m_sessions) {
        const auto* account = other->account;
        // Skips the sending device, which has its acknowledgement, and reaches the sender's other
        // devices as well as the receivers.
        if (other.get() != &session && account
            && (account == session.account || receivers.contains(account->number)))
            deliver(*other, message, frames::text);
    }
}

void MessagingServer::acknowledgeText(Session& session, const AcceptedText& text)
{
    const auto type = text.message.conference ? frames::conferenceTextAck : frames::textAck;
    send(session, frames::ack(type, text.seq, text.message));
}

void MessagingServer::deliver(Session& session, const Message& message, quint32 flags)
{
    const auto seq = session.nextSeq++;
    // Remembers which message the number stands for, because the client's acknowledgement contains
    // only the number.
    session.unacknowledged[seq] = message.id;
    send(session,
        message.sender == session.account->number ? frames::sentElsewhere(message, seq)
                                                  : frames::received(message, seq, flags));
}

void MessagingServer::handleAcknowledgement(Session& session, const FieldReader& ack)
{
    const auto type = ack.number(1);
    if (type == frames::eventAck) {
        // take() removes the callback, so it runs at most once. An unknown number gives an empty
        // function, which is skipped.
        if (const auto react = session.onEventAcknowledged.take(quint32(ack.number(2))))
            react();
    }
    if (type != frames::textAck && type != frames::conferenceTextAck)
        return;
    // If message 900 was delivered with number 4, an acknowledgement of 4 takes 900 from the hash
    // and removes it from the waiting list. That list belongs to the account, so one device's
    // acknowledgement is enough.
    session.account->waiting.removeOne(session.unacknowledged.take(quint32(ack.number(2))));
    m_company.changed();
}

void MessagingServer::handleReadNotice(Session& session, const FieldReader& notice)
{
    const FieldReader interlocutor(notice.text(5));
    const ReadMark mark{
        .reader = session.account->number,
        .interlocutor = textOfUserId(interlocutor.text(2)).toUInt(),
        .conference = interlocutor.number(3),
        .message = notice.number(2),
        .time = frames::now(),
    };
    // Stored before it is sent on, so that devices that are offline now get it after their login.
    m_company.addReadMark(mark);
    for (const auto& other : m_sessions) {
        if (other.get() != &session && other->account)
            sendReadMark(*other, mark);
    }
}

// Sends the mark if the session belongs to the reader or to another participant of the
// conversation.
void MessagingServer::sendReadMark(Session& session, const ReadMark& mark)
{
    const auto number = session.account->number;
    const frames::Address conversation{mark.interlocutor, mark.conference};
    if (number == mark.reader) {
        const auto type = mark.conference ? frames::conferenceTextAck : frames::textAck;
        return send(session, frames::readElsewhere(type, mark.message, conversation));
    }
    const auto* conference = m_company.findConference(mark.conference);
    if (conference ? conference->members.contains(number) : number == mark.interlocutor) {
        // Each side names a direct conversation by the other person. If 7 has read the chat with
        // 9, the devices of 7 get the address 9, and those of 9 get the address 7.
        const auto address = conference ? conversation : frames::Address{.user = mark.reader};
        send(session, frames::read(mark.message, address, mark.reader, mark.time));
    }
}
