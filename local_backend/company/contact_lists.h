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

    QString valueOf(const QString& type) const;
};

struct ListedGroup {
    qint64 id = 0;
    QString name;
    bool isSpecial = false;
    std::optional<qint64> parent;
    QString order;
    qint64 changed = 0; // like a contact's
};

struct ContactListRecord {
    qint64 version = 1;
    qint64 nextId = 1;
    QList<ListedGroup> groups;
    QList<ListedContact> contacts;

    ListedContact* find(qint64 id, const QString& externalId = {});
};

// Everybody's contact list. It begins with the colleagues, in the company's departments, and is
// kept in a file of its own.
class ContactLists : public QObject {
public:
    ContactLists(Company& company, const QString& file);
    ~ContactLists() override;

    ContactListRecord& of(quint32 number);
    bool has(quint32 owner, quint32 other);

    // Calls the groups that the service makes by itself in this language, "en" or "pl".
    void speak(ContactListRecord& list, const QByteArray& language);

    // Gives the list a new version. Call it before a change, and mark what changes with the result.
    qint64 change(ContactListRecord& list);

private:
    ContactListRecord listOfColleagues(const Account& owner) const;
    void save();

    Company& m_company;
    QString m_file;
    QHash<quint32, ContactListRecord> m_lists;
    QHash<quint32, QSet<quint32>> m_numbers; // who is on them, as far as somebody has asked
    QTimer m_saving;
};
