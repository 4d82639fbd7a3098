#pragma once

#include "company/data_file.h"
#include "company/scheme.h"

#include <QDateTime>
#include <QHash>
#include <QJsonObject>

#include <deque>

// Why a login is refused, by the protocol's numbers.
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

    // By which its packages are known.
    QString companyId() const { return QString::number(7000 + id); }
};

// Somebody's wish to have another one as a contact.
struct Invitation {
    QString id;
    quint32 sender = 0;
    quint32 receiver = 0;
};

// An organization's wish that somebody who belongs to none joins a group of it.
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
    qint64 arrival = 0; // people stand in their group as they came
    bool isAdmin = false;
    QList<qint64> reads; // the groups that they may contact besides those of their own group
    bool isActive = true; // has signed in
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

    // The organization's services have numbers of their own for people.
    qint64 personId() const { return 1'000'000 + number; }

    bool is(Refusal reason) const { return refusal == int(reason); }

    QString firstName() const;
    QString lastName() const;
    int gender() const; // 1: a woman, 2: a man

    void changeDirectoryEntry(const QJsonObject& changes);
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
    bool isCall = false; // then it has no text, and only the history knows of it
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
class Company {
public:
    // When there is no file yet, this fills the company.
    using Beginning = void (*)(Company&);
    Company(const QString& file, Beginning begin);

    QList<Organization> organizations; // the first one is that of the demonstration
    std::deque<Account> accounts; // their addresses stay
    Scheme scheme;
    QList<Invitation> invitations; // unanswered
    QList<UnitInvitation> unitInvitations; // unanswered
    QList<Group> groups;
    QList<Message> messages; // in the order of their ids
    QList<ReadMark> readMarks; // one for each reader of a conversation

    Account* find(const QString& numberOrEmail);
    Account* find(quint32 number);
    Account* findPerson(qint64 personId);
    bool isInUse(const QString& email);
    Group* findGroup(quint64 id);
    const Organization& organizationOf(const Account& account) const;

    // Gives it a number of its own.
    Account& addAccount(Account account);

    // Gives the new administrator, of whom the rest is to be filled in. There is no scheme yet.
    Account& addOrganization(const QString& name);

    // It takes the place of an earlier one from the same organization.
    void invite(const Account& sender, const Account& receiver, const Unit& unit);

    // Gives a temporary one, with which the owner can only set another.
    QString renewPassword(Account& account);

    void putInto(qint64 unit, Account& account);

    // Who leaves the organization can't sign in any more.
    void dismiss(Account& account);

    void removeUnit(qint64 id);
    void removeScheme(qint64 organization);

    // Both have a group in the same organization's scheme.
    static bool areColleagues(const Account& one, const Account& other);

    // Whom the people of a group may contact is part of the scheme; some people have more rights.
    bool mayContact(const Account& account, qint64 unit) const;
    bool mayContact(const Account& one, const Account& other) const;

    // It is written now, unless it has a time.
    const Message& addMessage(Message message);

    // What an installation misses: all that is newer than the last message it knows. One that knows
    // none gets what the account never acknowledged. What the user has sent is among the former.
    QList<Message> messagesFor(const Account& account, std::optional<quint64> lastKnown) const;

    void noteRead(const ReadMark& mark);

    // Writes the file soon. Call it after every change.
    void changed() { m_file.changed(); }

private:
    bool takesPart(const Account& account, const Message& message) const;
    void load(const QJsonObject& stored);
    void loadOldSchemes(const QJsonObject& stored);
    DataFile::Words copy() const;

    QHash<quint32, Account*> m_byNumber; // as far as somebody was looked for
    QHash<quint64, qsizetype> m_latestMessages; // by chat
    DataFile m_file;
};
