#pragma once

#include "company/group_conversations.h"
#include "server_frames.h"

#include <QSslServer>
#include <QWebSocketServer>

#include <deque>
#include <memory>

// Somebody's open connection.
struct Session {
    std::unique_ptr<QWebSocket> socket;
    Account* account = nullptr; // nobody until the login is accepted
    QString installation;
    QString token; // for the services
    quint32 nextSeq = 0;
    QHash<quint32, quint64> unacknowledged; // sequence numbers and their texts
    QHash<quint32, std::function<void()>> onEventAcknowledged; // by sequence numbers
    QList<Frame> late; // what has come and is taken after the user's next login
};

// The real-time connection: sign-in, texts, read notices and presence, on all of a user's devices.
class MessagingServer : public QObject {
public:
    MessagingServer(Company& company, ContactLists& contacts);

    // False when the port is taken.
    bool listen(const QSslConfiguration& certificate, quint16 port);
    quint16 port() const { return m_door.serverPort(); }

    // Who calls a service with this "Authorization" header; nobody when its token isn't known.
    Account* accountOfToken(const QByteArray& authorization) const;

    const std::vector<std::unique_ptr<Session>>& sessions() const { return m_sessions; }
    void send(Session& session, const Frame& frame) { std::ignore = trySend(session, frame); }
    // To all of the user's devices; an event also has a number of its connection.
    void sendTo(quint32 number, const Frame& frame);
    void sendEvent(quint32 number, const std::function<Frame(quint32 seq)>& frame);

    // Something that there is to know of this person has another version now: tells those who have
    // them on their lists, and their own devices.
    void publishVersions(const Account& account);

    // The organization's scheme has changed, or its people have: tells those whose contact lists
    // are others now.
    void publishScheme(qint64 organization);

    // Ends the account's connections, and its use of the services.
    void signOut(const Account& account);

    GroupConversations& groups() { return m_groups; }

    std::vector<std::function<void(Session&)>> onSignedIn;

    // By SMS or e-mail, when a new device signs in.
    std::function<void(const Account&)> sendVerificationCode;

    // For tests: sees every packet before it is sent; false keeps it back.
    std::function<bool(Session&, const Frame&)> beforeSending;
    std::function<void(const Session&, const QByteArray& message)> onReceived;
    std::function<bool(const Frame&)> isLate;

private:
    // When it comes again it is still the same.
    struct TakenText {
        QString installation;
        quint32 seq = 0;
        Message message;
    };

    // False when the packet has not gone out.
    bool trySend(Session& session, const Frame& frame);
    void accept();
    void close(Session* session);
    void receive(Session& session, const Frame& frame);
    void take(Session& session, const Frame& frame);
    void takeLate(const Account& account);
    void logIn(Session& session, const FieldReader& login);
    void greet(Session& session);
    void sendReadMarks(Session& session, qint64 since);
    void takeText(Session& session, quint32 type, const FieldReader& text);
    void answerText(Session& session, const TakenText& text);
    void deliver(Session& session, const Message& message, quint32 flags);
    void takeAcknowledgement(Session& session, const FieldReader& ack);
    void takeReadNotice(Session& session, const FieldReader& notice);
    void passOn(Session& session, const ReadMark& mark);
    void takeStatus(Session& session, const FieldReader& change);
    void publishPresence(const Account& account);
    frames::Presence presenceOf(const Account& account, const Account& viewer) const;
    void sendPeople(Session& session, const QList<const Account*>& people);
    void announceLists(qint64 organization);
    QList<const Account*> peopleOn(const ContactListRecord& list, qint64 since);
    bool isOnline(const Account& account) const;

    Company& m_company;
    ContactLists& m_contacts;
    GroupConversations m_groups{m_company, m_contacts, *this};
    QSslServer m_door;
    QWebSocketServer m_server;
    std::vector<std::unique_ptr<Session>> m_sessions;
    QHash<QString, Account*> m_tokens;
    std::vector<std::unique_ptr<Session>> m_closed; // with what is still to be taken
    std::deque<TakenText> m_taken; // the latest ones
};
