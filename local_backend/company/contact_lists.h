#pragma once

#include "company/company.h"

#include <optional>

struct ListedAttribute {
    qint64 id = 0;
    QString type;
    QString value;
};

// A person or a group conversation on somebody's contact list.
struct ListedContact {
    qint64 id = 0;
    bool isConference = false;
    QString externalId;
    QList<qint64> groups;
    QList<ListedAttribute> attributes;
    qint64 changed = 0; // the list's version that brought its last change
    bool isOwn = false; // the owner has added them
    QString givenName; // the company's name for a colleague; the owner may use another

    QString valueOf(const QString& type) const;
};

struct ListedGroup {
    qint64 id = 0;
    QString name;
    bool isSpecial = false;
    std::optional<qint64> parent;
    QString order;
    qint64 changed = 0; // like a contact's

    bool operator==(const ListedGroup&) const = default;
};

struct ContactListRecord {
    quint32 owner = 0;
    qint64 version = 1;
    qint64 nextId = 1;
    QList<ListedGroup> groups;
    QList<ListedContact> contacts;
    qint64 announced = 0; // the version that the owner's open devices know of
    quint64 scheme = 0; // with which state of the schemes it agrees

    ListedContact* find(qint64 id, const QString& externalId = {});
};

// Everybody's contact list. It follows the organization's scheme: it shows the groups and
// colleagues that its owner may contact, besides those whom the owner has added. They are kept in a
// file of their own.
class ContactLists {
public:
    ContactLists(Company& company, const QString& file);

    ContactListRecord& of(quint32 number);
    bool has(quint32 owner, quint32 other);

    // The schemes or their people are others now. Lists that nobody asks for wait.
    void followSchemes() { ++m_scheme; }

    // Calls the groups that the service makes by itself in this language, "en" or "pl".
    void speak(ContactListRecord& list, const QByteArray& language);

    // Gives the list a new version, which the caller announces. Call it before a change, and mark
    // what changes with the result.
    qint64 change(ContactListRecord& list);

private:
    void follow(ContactListRecord& list);
    bool followGroups(ContactListRecord& list, const Account& owner, qint64 version) const;
    bool followPeople(ContactListRecord& list, const Account& owner, qint64 version) const;
    DataFile::Words copy() const;

    Company& m_company;
    std::map<quint32, ContactListRecord> m_lists;
    QHash<quint32, QSet<quint32>> m_added; // whom owners have added, as far as somebody has asked
    quint64 m_scheme = 1;
    DataFile m_file;
};
