#pragma once

#include "company/data_file.h"
#include "company/scheme.h"

#include <QDateTime>
#include <QHash>
#include <QJsonObject>

#include <deque>

// The protocol's reasons for refusing a login.
enum class Refusal {
    password = 1,
    blocked = 4,
    deleted = 5,
    temporaryPassword = 6,
    termsNotAccepted = 7,
    passwordExpired = 8,
    needVerification = 9,
    migrationRequired = 12,
};

struct Organization {
    qint64 id = 1;
    QString name;

    // The organization's id in the packages service.
    QString companyId() const { return QString::number(7000 + id); }
};

// A request to add the receiver as a contact.
struct Invitation {
    QString id;
    quint32 sender = 0;
    quint32 receiver = 0;
};

// An invitation to join an organization, for a user who belongs to none.
struct UnitInvitation {
    qint64 id = 0;
    quint32 sender = 0;
    quint32 receiver = 0;
    qint64 unit = 0;
    qint64 time = 0; // in seconds since 1970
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
    qint64 unit = 0; // the group in the organization's scheme; 0: none
    qint64 arrival = 0; // higher for people who joined later; sorts the people of a group
    bool isAdmin = false;
    QList<qint64> contactableGroups; // in addition to the unit's contactable groups
    bool isActive = true; // has signed in at least once
    int picture = 0; // the version of the picture; 0: none
    bool isBot = false;
    int refusal = 0; // every login is refused with this Refusal; 0: none
    QString codeChannel; // "sms" or "email" if new installations need a code; else empty
    QStringList installations; // confirmed with a code
    bool contactsOnly = false; // refuses all texts with the error "contacts only"
    quint32 status = 2; // the last status that the user chose
    QString description;
    QJsonObject directoryEntry; // the fields that the user has changed
    int directoryVersion = 1;
    QJsonObject settings; // the switches that the user has changed, with "ON" or "OFF"
    bool hasAssistant = false; // may use the AI assistant
    QList<quint64> waiting; // ids of texts that no installation has acknowledged
    // For each chat that the user has removed from the list of conversations, or whose history the
    // user has removed: the id of the newest message at that time.
    QHash<quint64, quint64> removedEntries;
    QHash<quint64, quint64> removedHistories;
    QHash<QString, qint64> lastOnline; // by installation, in seconds since 1970

    // The id in the organization service, which doesn't use the account's number.
    qint64 personId() const { return 1'000'000 + number; }

    bool is(Refusal reason) const { return refusal == int(reason); }

    QString firstName() const;
    QString lastName() const;
    int gender() const; // 1: a woman, 2: a man

    void changeDirectoryEntry(const QJsonObject& changes);
};

// A group conversation.
struct Conference {
    quint64 id = 0;
    QString name;
    QList<quint32> members;
    quint32 version = 1; // increases with every change
    QList<quint32> admins;
    bool isClosed = false; // its members can only read it

    // Whether the user is a member and the conference is open.
    bool isActiveMember(quint32 number) const { return !isClosed && members.contains(number); }
};

struct Message {
    quint64 id = 0;
    quint64 conversation = 0; // a new conversation begins after a day without messages
    quint32 sender = 0;
    quint32 receiver = 0; // 0 in a conference
    quint64 conference = 0; // 0 in a conversation of two people
    quint32 time = 0;
    QString text;
    bool isCall = false; // a call has no text and is only shown in the history
};

// Returns the id of the chat of two people, in any order, or of a conference.
quint64 chatOfPeople(quint32 one, quint32 other);
quint64 chatOfConference(quint64 conference);
quint64 chatOf(const Message& message);

QList<quint32> numbersFromJson(const QJsonValue& array);

// The last message that `reader` has read in a conversation.
struct ReadMark {
    quint32 reader = 0;
    quint32 interlocutor = 0; // 0 in a conference
    quint64 conference = 0;
    quint64 message = 0;
    quint32 time = 0;
};

// The organizations, users, conferences and messages of the back end. They are stored in one file.
class Company {
public:
    // Adds the initial data if the file doesn't exist yet.
    using Initializer = void (*)(Company&);
    Company(const QString& file, Initializer initialize);

    QList<Organization> organizations; // the demonstration's organization is the first
    std::deque<Account> accounts; // a deque, because pointers to accounts must stay valid
    Scheme scheme;
    QList<Invitation> invitations; // unanswered
    QList<UnitInvitation> unitInvitations; // unanswered
    QList<Conference> conferences;
    QList<Message> messages; // in the order of their ids
    QList<ReadMark> readMarks; // one for each reader of a conversation

    Account* find(const QString& numberOrEmail);
    Account* find(quint32 number);
    Account* findPerson(qint64 personId);
    bool isInUse(const QString& email);
    Conference* findConference(quint64 id);
    const Organization& organizationOf(const Account& account) const;

    // Adds the account with a new number.
    Account& addAccount(Account account);

    // Adds an organization without groups. Returns its administrator's account, whose other data
    // the caller must set.
    Account& addOrganization(const QString& name);

    // Replaces the receiver's earlier invitations from the same organization.
    void invite(const Account& sender, const Account& receiver, const Unit& unit);

    // Sets and returns a temporary password. The owner must replace it to sign in.
    QString renewPassword(Account& account);

    void moveToUnit(qint64 unit, Account& account);

    // Also deletes the account: it can't sign in any more.
    void removeFromOrganization(Account& account);

    void removeUnit(qint64 id);
    void removeScheme(qint64 organization);

    // Whether both accounts belong to groups of the same organization.
    static bool areColleagues(const Account& one, const Account& other);

    // Whether the scheme or the account's own rights allow the contact.
    bool mayContact(const Account& account, qint64 unit) const;
    bool mayContact(const Account& one, const Account& other) const;

    // Adds the message with a new id. If its time is 0, sets the current time.
    const Message& addMessage(Message message);

    // Returns the messages after `lastKnown`, including the user's own. If `lastKnown` is null,
    // returns only the messages that no installation has acknowledged.
    QList<Message> messagesFor(const Account& account, std::optional<quint64> lastKnown) const;

    void addReadMark(const ReadMark& mark);

    // Schedules writing the file. Call it after every change.
    void changed() { m_file.changed(); }

private:
    bool isParticipant(const Account& account, const Message& message) const;
    void load(const QJsonObject& stored);
    void loadOldSchemes(const QJsonObject& stored);
    DataFile::Serializer snapshot() const;

    QHash<quint32, Account*> m_byNumber; // a cache, filled by find()
    QHash<quint64, qsizetype> m_latestMessages; // by chat: indexes in `messages`
    DataFile m_file;
};
