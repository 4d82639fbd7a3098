#pragma once

#include "company/conferences.h"
#include "server_frames.h"

#include <QSslServer>
#include <QWebSocketServer>

#include <deque>
#include <memory>

// An open connection of a client.
struct Session {
    std::unique_ptr<QWebSocket> socket;
    Account* account = nullptr; // null until the login is accepted
    QString installationId;
    QString token; // authorizes requests to the HTTP services
    quint32 nextSeq = 0;
    QHash<quint32, quint64> unacknowledged; // message ids by sequence number
    QHash<quint32, std::function<void()>> onEventAcknowledged; // by sequence number
    QList<Frame> deferred; // packets that are handled after the user's next login, for tests
};

// The messaging server: login, texts, read notices and presence. A user can have several devices.
class MessagingServer : public QObject {
public:
    MessagingServer(Company& company, ContactLists& contacts);

    // Returns false if the port is in use.
    bool listen(const QSslConfiguration& certificate, quint16 port);
    quint16 port() const { return m_tcpServer.serverPort(); }

    // Returns the account that is signed in with the token of this "Authorization" header, or null.
    Account* accountOfToken(const QByteArray& authorization) const;

    const std::vector<std::unique_ptr<Session>>& sessions() const { return m_sessions; }
    void send(Session& session, const Frame& frame) { std::ignore = trySend(session, frame); }
    // Both functions send to all devices of a user. sendEvent() passes the connection's next
    // sequence number to `frame`.
    void sendTo(quint32 number, const Frame& frame);
    void sendEvent(quint32 number, const std::function<Frame(quint32 seq)>& frame);

    // Sends the versions of the account's profile data to its own devices and to all users who have
    // it on their contact lists. Call it after a change of this data.
    void publishVersions(const Account& account);

    // Updates the contact lists after a change of the organization's scheme or people, and notifies
    // the users whose lists have changed.
    void publishScheme(qint64 organization);

    // Closes the account's connections and makes its tokens invalid.
    void signOut(const Account& account);

    Conferences& conferences() { return m_conferences; }

    std::vector<std::function<void(Session&)>> onSignedIn;

    // Called when a new device signs in.
    std::function<void(const Account&)> sendVerificationCode;

    // For tests. beforeSending() returns false if the packet must not be sent, isDeferred() returns
    // true if the packet must be handled after the user's next login.
    std::function<bool(Session&, const Frame&)> beforeSending;
    std::function<void(const Session&, const QByteArray& message)> onReceived;
    std::function<bool(const Frame&)> isDeferred;

private:
    // A text that was received. If the client sends it again, it is only acknowledged again.
    struct AcceptedText {
        QString installationId;
        quint32 seq = 0;
        Message message;
    };

    // Returns false if the packet wasn't sent.
    bool trySend(Session& session, const Frame& frame);
    void accept();
    void close(Session* session);
    void receive(Session& session, const Frame& frame);
    void handle(Session& session, const Frame& frame);
    void handleDeferred(const Account& account);
    void logIn(Session& session, const FieldReader& login);
    void sendInitialState(Session& session);
    void sendReadMarks(Session& session, qint64 since);
    void handleText(Session& session, quint32 type, const FieldReader& text);
    void acknowledgeText(Session& session, const AcceptedText& text);
    void deliver(Session& session, const Message& message, quint32 flags);
    void handleAcknowledgement(Session& session, const FieldReader& ack);
    void handleReadNotice(Session& session, const FieldReader& notice);
    void sendReadMark(Session& session, const ReadMark& mark);
    void handleStatusChange(Session& session, const FieldReader& change);
    void publishPresence(const Account& account);
    frames::Presence presenceOf(const Account& account, const Account& viewer) const;
    void sendPeople(Session& session, const QList<const Account*>& people);
    void announceLists(qint64 organization);
    QList<const Account*> peopleOn(const ContactListRecord& list, qint64 since);
    bool isOnline(const Account& account) const;

    Company& m_company;
    ContactLists& m_contacts;
    Conferences m_conferences{m_company, m_contacts, *this};
    QSslServer m_tcpServer;
    QWebSocketServer m_server;
    std::vector<std::unique_ptr<Session>> m_sessions;
    QHash<QString, Account*> m_tokens;
    std::vector<std::unique_ptr<Session>> m_closedSessions; // only those with deferred packets
    std::deque<AcceptedText> m_acceptedTexts; // the last 1000
};
