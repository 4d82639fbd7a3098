#include "company/contact_lists.h"

#include <QFile>
#include <QJsonArray>
#include <QJsonDocument>
#include <QSaveFile>

#include <algorithm>

using namespace Qt::StringLiterals;

QString ListedContact::valueOf(const QString& type) const
{
    const auto found = std::ranges::find(attributes, type, &ListedAttribute::type);
    return found == attributes.end() ? QString() : found->value;
}

ListedContact* ContactListRecord::find(qint64 id, const QString& externalId)
{
    const auto found = std::ranges::find_if(contacts, [&](const ListedContact& contact) {
        return contact.id == id || (!externalId.isEmpty() && contact.externalId == externalId);
    });
    return found == contacts.end() ? nullptr : &*found;
}

static QJsonObject toJson(const ListedContact& contact)
{
    QJsonArray groups;
    for (const auto group : contact.groups)
        groups.append(group);
    QJsonArray attributes;
    for (const auto& [id, type, value] : contact.attributes)
        attributes.append(QJsonArray{id, type, value});
    return {{u"id"_s, contact.id}, {u"isConference"_s, contact.isConference},
        {u"externalId"_s, contact.externalId}, {u"groups"_s, groups}, {u"attributes"_s, attributes},
        {u"changed"_s, contact.changed}};
}

static ListedContact contactFromJson(const QJsonObject& json)
{
    ListedContact contact{.id = json[u"id"_s].toInteger(),
        .isConference = json[u"isConference"_s].toBool(),
        .externalId = json[u"externalId"_s].toString(),
        .changed = json[u"changed"_s].toInteger()};
    for (const auto& group : json[u"groups"_s].toArray())
        contact.groups.append(group.toInteger());
    for (const auto& attribute : json[u"attributes"_s].toArray())
        contact.attributes.append(
            {attribute[0].toInteger(), attribute[1].toString(), attribute[2].toString()});
    return contact;
}

// The groups that the service makes by itself, and the departments of the first organization.
static QList<ListedGroup> groupsFor(const Account* owner, const Company& company)
{
    QList<ListedGroup> groups{{.id = 1, .name = u"Inne"_s, .isSpecial = true},
        {.id = 3, .name = u"Ulubione"_s, .isSpecial = true},
        {.id = 5, .name = u"Ignorowani"_s, .isSpecial = true}};
    if (!owner || owner->organization != company.organizations.first().id)
        return groups;
    for (const auto& department : company.departments) {
        groups.append({.id = department.id,
            .name = department.name,
            .parent = department.parent ? std::optional(department.parent) : std::nullopt,
            .order = QString::number(department.order)});
    }
    return groups;
}

ContactLists::ContactLists(Company& company, const QString& path)
    : m_company(company)
    , m_file(path)
{
    m_saving.setSingleShot(true);
    m_saving.setInterval(200);
    connect(&m_saving, &QTimer::timeout, this, &ContactLists::save);

    QFile file(path);
    if (!file.open(QFile::ReadOnly))
        return;
    for (const auto& list : QJsonDocument::fromJson(file.readAll()).array()) {
        const auto owner = quint32(list[u"owner"_s].toInteger());
        ContactListRecord& record = m_lists[owner];
        record.version = list[u"version"_s].toInteger();
        record.nextId = list[u"nextId"_s].toInteger();
        record.groups = groupsFor(company.find(owner), company);
        for (const auto& contact : list[u"contacts"_s].toArray())
            record.contacts.append(contactFromJson(contact.toObject()));
    }
}

ContactLists::~ContactLists()
{
    save();
}

void ContactLists::save()
{
    QJsonArray lists;
    for (const auto& [owner, list] : m_lists.asKeyValueRange()) {
        QJsonArray contacts;
        for (const auto& contact : list.contacts)
            contacts.append(toJson(contact));
        lists.append(QJsonObject{{u"owner"_s, qint64(owner)}, {u"version"_s, list.version},
            {u"nextId"_s, list.nextId}, {u"contacts"_s, contacts}});
    }
    QSaveFile file(m_file);
    if (file.open(QFile::WriteOnly)) {
        file.write(QJsonDocument(lists).toJson(QJsonDocument::Compact));
        file.commit();
    }
}

ContactListRecord ContactLists::listOfColleagues(const Account& owner) const
{
    ContactListRecord list{.groups = groupsFor(&owner, m_company)};
    if (!owner.department)
        return list;
    for (const auto& account : m_company.accounts) {
        if (!account.department || account.number == owner.number)
            continue;
        ListedContact contact{.id = list.nextId++,
            .externalId = u"colleague-%1"_s.arg(account.number),
            .groups = {account.department}};
        const auto add = [&](const QString& type, const QString& value) {
            contact.attributes.append({list.nextId++, type, value});
        };
        add(u"QVNumber"_s, QString::number(account.number));
        add(u"ShowName"_s, account.name);
        if (!account.profession.isEmpty())
            add(u"Profession"_s, account.profession);
        list.contacts.append(contact);
    }
    return list;
}

ContactListRecord& ContactLists::of(quint32 number)
{
    const auto found = m_lists.find(number);
    if (found != m_lists.end())
        return *found;
    const auto* owner = m_company.find(number);
    return m_lists[number] = owner ? listOfColleagues(*owner) : ContactListRecord();
}

bool ContactLists::has(quint32 owner, quint32 other)
{
    if (!m_lists.contains(owner)) {
        const auto* account = m_company.find(owner);
        const auto* colleague = m_company.find(other);
        return account && colleague && account->department && colleague->department;
    }
    auto& numbers = m_numbers[owner];
    if (numbers.isEmpty()) {
        for (const auto& contact : of(owner).contacts)
            numbers.insert(contact.valueOf(u"QVNumber"_s).toUInt());
    }
    return numbers.contains(other);
}

void ContactLists::speak(ContactListRecord& list, const QByteArray& language)
{
    static const QHash<qint64, QString> english{
        {1, u"Others"_s}, {3, u"Favourites"_s}, {5, u"Ignored"_s}};
    const QList<ListedGroup> polish = groupsFor(nullptr, m_company);
    qint64 version = 0;
    for (const ListedGroup& special : polish) {
        const auto group = std::ranges::find(list.groups, special.id, &ListedGroup::id);
        const QString name = language == "en" ? english.value(special.id) : special.name;
        if (group == list.groups.end() || group->name == name)
            continue;
        version = version ? version : change(list);
        group->name = name;
        group->changed = version;
    }
}

qint64 ContactLists::change(ContactListRecord& list)
{
    m_numbers.clear();
    if (!m_saving.isActive())
        m_saving.start();
    return ++list.version;
}
