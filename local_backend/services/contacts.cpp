#include "services.h"

#include "company/contact_lists.h"

#include <QJsonArray>
#include <QJsonDocument>

#include <algorithm>

using namespace Qt::StringLiterals;

static QJsonObject groupEntry(const ListedGroup& group)
{
    return {{u"gid"_s, group.id}, {u"name"_s, group.name},
        {u"type"_s, group.isSpecial ? u"special"_s : u"custom"_s},
        {u"parent_gid"_s, group.parent ? QJsonValue(*group.parent) : QJsonValue()},
        {u"external_id"_s, group.order.isEmpty() ? QJsonValue() : QJsonValue(group.order)}};
}

// If the contact hasn't changed since the client's version, the entry contains only its ids.
static QJsonObject contactEntry(const ListedContact& contact, qint64 since)
{
    QJsonObject entry{{u"cid"_s, contact.id},
        {u"external_id"_s,
            contact.externalId.isEmpty() ? QJsonValue() : QJsonValue(contact.externalId)}};
    QJsonArray groups;
    QJsonArray attributes;
    if (contact.changed > since) {
        for (const auto group : contact.groups)
            groups.append(group);
        for (const auto& [id, type, value] : contact.attributes)
            attributes.append(QJsonObject{{u"aid"_s, id}, {u"type"_s, type}, {u"value"_s, value}});
    }
    entry[u"gids"_s] = groups;
    entry[u"attributes"_s] = attributes;
    return entry;
}

static QJsonObject listReply(const ContactListRecord& list, qint64 since)
{
    QJsonArray groups;
    for (const auto& group : list.groups)
        groups.append(
            group.changed > since ? groupEntry(group) : QJsonObject{{u"gid"_s, group.id}});
    QJsonArray contacts;
    QJsonArray conferences;
    for (const auto& contact : list.contacts)
        (contact.isConference ? conferences : contacts).append(contactEntry(contact, since));
    return {{u"groups"_s, groups}, {u"contacts"_s, contacts}, {u"conferences"_s, conferences},
        {u"x-contactlist-version"_s, list.version}};
}

// Adds a new contact or, if the entry has an id, changes the contact with this id. Returns false if
// the new contact is already listed or the id is unknown.
static bool takeEntry(
    ContactListRecord& list, const QJsonObject& entry, bool isConference, qint64 version)
{
    const bool isNew = !entry.contains(u"cid"_s) && !entry.contains(u"external_id"_s);
    const auto isListed = [&](const QJsonValue& attribute) {
        const auto type = attribute[u"type"_s].toString();
        return (type == u"QVNumber" || type == u"ConferenceID")
            && std::ranges::any_of(list.contacts, [&](const ListedContact& other) {
                   return other.valueOf(type) == attribute[u"value"_s].toString();
               });
    };
    const auto attributes = entry[u"attributes"_s].toArray();
    if (isNew && std::ranges::any_of(attributes, isListed))
        return false;
    auto* contact = isNew
        ? &list.contacts.emplaceBack(ListedContact{
              .id = list.nextId++, .isConference = isConference, .groups = {1}, .isOwn = true})
        : list.find(entry[u"cid"_s].toInteger(), entry[u"external_id"_s].toString());
    if (!contact)
        return false;
    contact->changed = version;
    for (const auto& attribute : attributes) {
        const auto value = attribute[u"value"_s].toString();
        const auto known = std::ranges::find(
            contact->attributes, attribute[u"aid"_s].toInteger(-1), &ListedAttribute::id);
        if (known != contact->attributes.end())
            known->value = value;
        else
            contact->attributes.append({list.nextId++, attribute[u"type"_s].toString(), value});
    }
    for (const auto& group : entry[u"gids"_s][u"add"_s].toArray()) {
        if (!contact->groups.contains(group.toInteger()))
            contact->groups.append(group.toInteger());
    }
    for (const auto& group : entry[u"gids"_s][u"remove"_s].toArray())
        contact->groups.removeAll(group.toInteger());
    return true;
}

// Entries without attributes and groups are requests to remove the contact.
static bool isRemoval(const QJsonObject& entry)
{
    return !entry.contains(u"attributes"_s) && !entry.contains(u"gids"_s);
}

static bool takeChanges(ContactListRecord& list, const QJsonObject& changes, qint64 version)
{
    for (const auto& kind : {u"contacts"_s, u"conferences"_s}) {
        for (const auto& value : changes[kind].toArray()) {
            const auto entry = value.toObject();
            if (!isRemoval(entry)) {
                if (!takeEntry(list, entry, kind == u"conferences", version))
                    return false;
                continue;
            }
            const auto id = entry[u"cid"_s].toInteger();
            if (!list.contacts.removeIf([&](const auto& contact) { return contact.id == id; }))
                return false;
        }
    }
    return true;
}

// Fields that the user has changed replace the default values.
static QJsonObject personEntry(const Account& account)
{
    const auto content
        = [](const QJsonValue& value) { return QJsonObject{{u"_content"_s, value}}; };
    const auto current = [&](const QString& key, const QString& value) {
        return content(account.directoryEntry.value(key).toVariant().toString().isNull()
                ? value
                : account.directoryEntry.value(key).toVariant().toString());
    };
    const auto number = QString::number(account.number);
    return {{u"id"_s, number}, {u"type"_s, u"user"_s}, {u"_uin"_s, number},
        {u"nick"_s, content(account.firstName())}, {u"label"_s, content(account.name)},
        {u"name"_s, content(account.firstName())}, {u"surname"_s, content(account.lastName())},
        {u"birth"_s, current(u"birth"_s, u"1984-05-17"_s)},
        {u"city"_s, current(u"city"_s, account.city)}, {u"street"_s, content(QString())},
        {u"country"_s, content(u"PL"_s)}, {u"age"_s, content(QJsonValue())},
        {u"email"_s, current(u"email"_s, account.email)},
        {u"statusDescription"_s, content(account.description)},
        {u"phone"_s,
            current(u"phone"_s,
                u"+48 600 100 %1"_s.arg(account.number % 1000, 3, 10, QLatin1Char('0')))},
        {u"profession"_s, content(account.profession)}, {u"status"_s, qint64(account.status)},
        {u"gender"_s, content(QString::number(account.gender()))},
        {u"wwwUrl"_s, content(u"www.orvo.example"_s)}};
}

void addContacts(Backend& backend)
{
    const auto ownerOf = [&backend](const Request& request) -> Account* {
        auto* account = backend.callerOf(request);
        const bool isOwn = account && QString::number(account->number) == request.parts.value(0);
        return isOwn ? account : nullptr;
    };
    const auto denied = [] { return errorReply(401, notAuthorized, u"Not the caller's list"_s); };

    backend.rest.route(
        "GET", u"/contacts/contactList/user,(\\d+)"_s, [=, &backend](const Request& request) {
            const auto* owner = ownerOf(request);
            if (!owner)
                return denied();
            const auto since = request.query.queryItemValue(u"changedFromVersion"_s);
            auto& list = backend.contacts.of(owner->number);
            if (request.headers.contains("content-language"))
                backend.contacts.translateSpecialGroups(
                    list, request.headers.value("content-language"));
            return jsonReply(listReply(list, since.isEmpty() ? -1 : since.toLongLong()));
        });
    const auto edit = [=, &backend](const Request& request) {
        const auto* owner = ownerOf(request);
        if (!owner)
            return denied();
        auto& list = backend.contacts.of(owner->number);
        const auto before = list;
        const auto version = backend.contacts.beginChange(list);
        if (!takeChanges(list, QJsonDocument::fromJson(request.body).object(), version)) {
            list = before;
            return errorReply(404, 1, u"There is no such contact"_s);
        }
        backend.messaging.sendTo(owner->number, frames::contactListChanged(quint32(version)));
        return jsonReply({});
    };
    backend.rest.route("POST", u"/contacts/contactList/user,(\\d+)"_s, edit);
    backend.rest.route("DELETE", u"/contacts/contactList/user,(\\d+)"_s, edit);

    backend.rest.route("GET", u"/persons/persons/user,(\\d+)"_s, [&](const Request& request) {
        const auto* account = backend.company.find(request.parts[0].toUInt());
        QJsonArray users;
        if (account)
            users.append(personEntry(*account));
        return jsonReply({{u"users"_s, users}});
    });

    backend.rest.route(
        "PUT", u"/persons/persons/user,(\\d+)"_s, [=, &backend](const Request& request) {
            auto* account = ownerOf(request);
            if (!account)
                return denied();
            account->changeDirectoryEntry(QJsonDocument::fromJson(request.body).object());
            backend.messaging.publishVersions(*account);
            backend.messaging.publishScheme(account->organization);
            return jsonReply({});
        });
    backend.rest.route("GET", u"/login/userChannels/user,(\\d+)"_s, [=](const Request& request) {
        const auto* account = ownerOf(request);
        if (!account)
            return denied();
        const auto channel = [](const QString& type, const QString& address) {
            return QJsonObject{{u"id"_s, address}, {u"type"_s, type}, {u"state"_s, u"ACTIVE"_s}};
        };
        const auto number = account->number % 1000;
        return jsonReply({{u"channels"_s,
            QJsonArray{channel(u"email"_s, account->email),
                channel(u"mobile"_s, u"+48600200%1"_s.arg(number, 3, 10, QLatin1Char('0'))),
                channel(u"registrationPhoneNumber"_s,
                    u"+48600300%1"_s.arg(number, 3, 10, QLatin1Char('0')))}}});
    });
}
