#pragma once

#include "company/company.h"

#include <optional>

struct ListedAttribute {
    qint64 id = 0;
    QString type;
    QString value;
};

// A person or a group conversation on a contact list.
struct ListedContact {
    qint64 id = 0;
    bool isConference = false;
    QString externalId;
    QList<qint64> groups;
    QList<ListedAttribute> attributes;
    qint64 changed = 0; // the list's version at the contact's last change
    bool isOwn = false; // added by the owner
    QString givenName; // the colleague's name in the company; the owner can choose another

    QString valueOf(const QString& type) const;
};

struct ListedGroup {
    qint64 id = 0;
    QString name;
    bool isSpecial = false;
    std::optional<qint64> parent;
    QString order;
    qint64 changed = 0; // the list's version at the group's last change

    bool operator==(const ListedGroup&) const = default;
};

struct ContactListRecord {
    quint32 owner = 0;
    qint64 version = 1;
    qint64 nextId = 1;
    QList<ListedGroup> groups;
    QList<ListedContact> contacts;
    qint64 announced = 0; // the last version announced to the owner's connected devices
    quint64 scheme = 0; // the value of ContactLists::m_scheme at its last update

    ListedContact* find(qint64 id, const QString& externalId = {});
};

// The contact lists of all users, stored in one file. A list contains the groups and colleagues
// that its owner may contact according to the organization's scheme, and the contacts that the
// owner has added.
class ContactLists {
public:
    ContactLists(Company& company, const QString& file);

    ContactListRecord& of(quint32 number);
    bool has(quint32 owner, quint32 other);

    // Call it after a change of a scheme or its people. Each list is updated at its next use.
    void schemesChanged() { ++m_scheme; }

    // Translates the names of the special groups. `language` is "en" or "pl".
    void translateSpecialGroups(ContactListRecord& list, const QByteArray& language);

    // Returns the list's new version. Call it before a change, set `changed` of the changed entries
    // to the result, and announce it to the owner's devices.
    qint64 beginChange(ContactListRecord& list);

private:
    void syncWithScheme(ContactListRecord& list);
    bool syncGroups(ContactListRecord& list, const Account& owner, qint64 version) const;
    bool syncPeople(ContactListRecord& list, const Account& owner, qint64 version) const;
    DataFile::Serializer snapshot() const;

    Company& m_company;
    std::map<quint32, ContactListRecord> m_lists;
    QHash<quint32, QSet<quint32>> m_ownContacts; // by owner: a cache, filled by has()
    quint64 m_scheme = 1;
    DataFile m_file;
};
