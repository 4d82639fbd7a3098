#pragma once

#include <QDateTime>
#include <QHash>
#include <QJsonObject>
#include <QThreadPool>
#include <QTimer>

#include <deque>

// Why a login is refused, by the protocol's numbers.
enum class Refusal {
    password = 1,
    temporaryPassword = 6,
    termsNotAccepted = 7,
    needVerification = 9,
    migrationRequired = 12,
};

struct Organization {
    qint64 id = 1;
    QString name;
    quint32 admin = 0;
};

struct Department {
    qint64 id = 0;
    QString name;
    qint64 parent = 0; // 0: none
    int order = 0;
};

// Somebody's wish to have another one as a contact.
struct Invitation {
    QString id;
    quint32 sender = 0;
    quint32 receiver = 0;
};

struct Account {
    quint32 number = 0;
    QString email;
    QString phone;
    QString password;
    QString name;
    qint64 organization = 1;
    QString city;
    QString profession;
    qint64 department = 0; // 0: of another company
    int picture = 0; // the version of the picture; 0: none
    bool isBot = false;
    int refusal = 0; // every login ends with this reason; 0: none
    QString codeChannel; // "sms" or "email" when new installations are confirmed with a code
    QStringList installations; // confirmed
    bool contactsOnly = false; // takes no texts from anybody
    quint32 status = 2; // the last one that the user chose
    QString description;
    QJsonObject directoryEntry; // what the user has changed of it
    int directoryVersion = 1;
    QJsonObject settings; // the switches that the user has changed, with "ON" or "OFF"
    bool hasAssistant = false; // may let the AI assistant answer
    QList<quint64> waiting; // texts that none of the user's installations has acknowledged
    // By chat: up to which message the user has removed it, from the list and for good.
    QHash<quint64, quint64> removedEntries;
    QHash<quint64, quint64> removedHistories;
    QHash<QString, qint64> lastOnline; // of each installation
};

struct Group {
    quint64 id = 0;
    QString name;
    QList<quint32> members;
    quint32 version = 1; // rises with every change
    QList<quint32> admins;
    bool isClosed = false; // its members can only read it

    // Whether this member can still do something there.
    bool takesFrom(quint32 number) const { return !isClosed && members.contains(number); }
};

struct Message {
    quint64 id = 0;
    quint64 conversation = 0; // a pause of a day begins a new one
    quint32 sender = 0;
    quint32 receiver = 0; // 0 in a group
    quint64 group = 0;
    quint32 time = 0;
    QString text;
};

// Two people have one chat, whoever wrote first; so has a group.
quint64 chatOfPeople(quint32 one, quint32 other);
quint64 chatOfGroup(quint64 group);
quint64 chatOf(const Message& message);

QList<quint32> numbersFromJson(const QJsonValue& array);

// How far somebody has read a conversation.
struct ReadMark {
    quint32 reader = 0;
    quint32 interlocutor = 0; // 0 in a group
    quint64 group = 0;
    quint64 message = 0;
    quint32 time = 0;
};

// Everybody and everything that the back end knows. It is kept in one file.
class Company : public QObject {
public:
    // When there is no file yet, this fills the company.
    using Beginning = void (*)(Company&);
    Company(const QString& file, Beginning begin);
    ~Company() override;

    QList<Organization> organizations; // the first one is that of the demonstration
    std::deque<Account> accounts; // their addresses stay
    QList<Department> departments;
    QList<Invitation> invitations; // unanswered
    QList<Group> groups;
    QList<Message> messages; // in the order of their ids
    QList<ReadMark> readMarks; // one for each reader of a conversation

    Account* find(const QString& numberOrEmail);
    Account* find(quint32 number);
    Group* findGroup(quint64 id);
    const Organization& organizationOf(const Account& account) const;

    // Gives the new administrator, of whom the rest is to be filled in.
    Account& addOrganization(const QString& name);

    // It is written now, unless it has a time.
    const Message& addMessage(Message message);

    // What an installation misses: all that is newer than the last message it knows. One that knows
    // none gets what the account never acknowledged. What the user has sent stands in the history.
    QList<Message> messagesFor(const Account& account, std::optional<quint64> lastKnown) const;

    void noteRead(const ReadMark& mark);

    // Writes the file soon. Call it after every change.
    void changed();

private:
    bool takesPart(const Account& account, const Message& message) const;
    void load(const QJsonObject& stored);
    void save();

    QString m_file;
    QHash<quint64, qsizetype> m_latestMessages; // by chat
    QTimer m_saving;
    QThreadPool m_writing;
};
