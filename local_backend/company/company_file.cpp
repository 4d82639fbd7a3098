// Converts the company to and from JSON.
#include "company/company.h"

#include <QJsonArray>

#include <algorithm>
#include <concepts>

using namespace Qt::StringLiterals;

static QString toHex(quint64 id)
{
    return QString::number(id, 16);
}

static quint64 fromHex(const QJsonValue& value)
{
    return value.toString().toULongLong(nullptr, 16);
}

static QJsonObject toJson(const QHash<quint64, quint64>& removed)
{
    QJsonObject json;
    for (const auto& [conversation, message] : removed.asKeyValueRange())
        json[toHex(conversation)] = toHex(message);
    return json;
}

static QHash<quint64, quint64> removedFromJson(const QJsonObject& json)
{
    QHash<quint64, quint64> removed;
    for (auto entry = json.begin(); entry != json.end(); ++entry)
        removed[fromHex(entry.key())] = fromHex(entry.value());
    return removed;
}

template <std::integral Number>
static QJsonArray toJson(const QList<Number>& numbers)
{
    QJsonArray array;
    for (const auto number : numbers)
        array.append(qint64(number));
    return array;
}

QList<quint32> numbersFromJson(const QJsonValue& array)
{
    QList<quint32> numbers;
    for (const auto& number : array.toArray())
        numbers.append(quint32(number.toInteger()));
    return numbers;
}

static QList<qint64> idsFromJson(const QJsonValue& array)
{
    QList<qint64> ids;
    for (const auto& id : array.toArray())
        ids.append(id.toInteger());
    return ids;
}

static QJsonObject toJson(const Account& account)
{
    QJsonArray waiting;
    for (const auto message : account.waiting)
        waiting.append(toHex(message));
    QJsonObject lastOnline;
    for (const auto& [installation, time] : account.lastOnline.asKeyValueRange())
        lastOnline[installation] = time;
    return {
        {u"number"_s, qint64(account.number)},
        {u"email"_s, account.email},
        {u"phone"_s, account.phone},
        {u"password"_s, account.password},
        {u"name"_s, account.name},
        {u"organization"_s, account.organization},
        {u"city"_s, account.city},
        {u"profession"_s, account.profession},
        {u"unit"_s, account.unit},
        {u"arrival"_s, account.arrival},
        {u"isAdmin"_s, account.isAdmin},
        {u"reads"_s, toJson(account.contactableGroups)},
        {u"isActive"_s, account.isActive},
        {u"picture"_s, account.picture},
        {u"isBot"_s, account.isBot},
        {u"refusal"_s, account.refusal},
        {u"codeChannel"_s, account.codeChannel},
        {u"installations"_s, QJsonArray::fromStringList(account.installations)},
        {u"contactsOnly"_s, account.contactsOnly},
        {u"status"_s, qint64(account.status)},
        {u"description"_s, account.description},
        {u"directoryEntry"_s, account.directoryEntry},
        {u"directoryVersion"_s, account.directoryVersion},
        {u"settings"_s, account.settings},
        {u"hasAssistant"_s, account.hasAssistant},
        {u"waiting"_s, waiting},
        {u"removedEntries"_s, toJson(account.removedEntries)},
        {u"removedHistories"_s, toJson(account.removedHistories)},
        {u"lastOnline"_s, lastOnline},
    };
}

static Account accountFromJson(const QJsonObject& json)
{
    Account account{
        .number = quint32(json[u"number"_s].toInteger()),
        .email = json[u"email"_s].toString(),
        .phone = json[u"phone"_s].toString(),
        .password = json[u"password"_s].toString(),
        .name = json[u"name"_s].toString(),
        .organization = json[u"organization"_s].toInteger(1),
        .city = json[u"city"_s].toString(),
        .profession = json[u"profession"_s].toString(),
        .unit = json[u"unit"_s].toInteger(),
        .arrival = json[u"arrival"_s].toInteger(),
        .isAdmin = json[u"isAdmin"_s].toBool(),
        .contactableGroups = idsFromJson(json[u"reads"_s]),
        .isActive = json[u"isActive"_s].toBool(true),
        .picture = json[u"picture"_s].toInt(),
        .isBot = json[u"isBot"_s].toBool(),
        .refusal = json[u"refusal"_s].toInt(),
        .codeChannel = json[u"codeChannel"_s].toString(),
        .installations = json[u"installations"_s].toVariant().toStringList(),
        .contactsOnly = json[u"contactsOnly"_s].toBool(),
        .status = quint32(json[u"status"_s].toInteger()),
        .description = json[u"description"_s].toString(),
        .directoryEntry = json[u"directoryEntry"_s].toObject(),
        .directoryVersion = json[u"directoryVersion"_s].toInt(1),
        .settings = json[u"settings"_s].toObject(),
        .hasAssistant = json[u"hasAssistant"_s].toBool(),
        .removedEntries = removedFromJson(json[u"removedEntries"_s].toObject()),
        .removedHistories = removedFromJson(json[u"removedHistories"_s].toObject()),
    };
    for (const auto& message : json[u"waiting"_s].toArray())
        account.waiting.append(fromHex(message));
    const auto lastOnline = json[u"lastOnline"_s].toObject();
    for (const auto& installation : lastOnline.keys())
        account.lastOnline[installation] = lastOnline[installation].toInteger();
    return account;
}

static QJsonObject toJson(const Unit& unit)
{
    return {{u"id"_s, unit.id}, {u"organization"_s, unit.organization}, {u"parent"_s, unit.parent},
        {u"name"_s, unit.name}, {u"order"_s, unit.order}, {u"readsAll"_s, unit.mayContactAll},
        {u"reads"_s, toJson(unit.contactableGroups)}};
}

static Unit unitFromJson(const QJsonObject& json)
{
    return {.id = json[u"id"_s].toInteger(),
        .organization = json[u"organization"_s].toInteger(1),
        .parent = json[u"parent"_s].toInteger(),
        .name = json[u"name"_s].toString(),
        .order = json[u"order"_s].toInt(),
        .mayContactAll = json[u"readsAll"_s].toBool(true),
        .contactableGroups = idsFromJson(json[u"reads"_s])};
}

static QJsonObject toJson(const UnitInvitation& invitation)
{
    return {{u"id"_s, invitation.id}, {u"sender"_s, qint64(invitation.sender)},
        {u"receiver"_s, qint64(invitation.receiver)}, {u"unit"_s, invitation.unit},
        {u"time"_s, invitation.time}};
}

static UnitInvitation unitInvitationFromJson(const QJsonObject& json)
{
    return {.id = json[u"id"_s].toInteger(),
        .sender = quint32(json[u"sender"_s].toInteger()),
        .receiver = quint32(json[u"receiver"_s].toInteger()),
        .unit = json[u"unit"_s].toInteger(),
        .time = json[u"time"_s].toInteger()};
}

static QJsonObject toJson(const Invitation& invitation)
{
    return {{u"id"_s, invitation.id}, {u"sender"_s, qint64(invitation.sender)},
        {u"receiver"_s, qint64(invitation.receiver)}};
}

static Invitation invitationFromJson(const QJsonObject& json)
{
    return {.id = json[u"id"_s].toString(),
        .sender = quint32(json[u"sender"_s].toInteger()),
        .receiver = quint32(json[u"receiver"_s].toInteger())};
}

static QJsonObject toJson(const Organization& organization)
{
    return {{u"id"_s, organization.id}, {u"name"_s, organization.name}};
}

static Organization organizationFromJson(const QJsonObject& json)
{
    return {.id = json[u"id"_s].toInteger(), .name = json[u"name"_s].toString()};
}

static QJsonObject toJson(const Conference& conference)
{
    return {{u"id"_s, toHex(conference.id)}, {u"name"_s, conference.name},
        {u"members"_s, toJson(conference.members)}, {u"version"_s, qint64(conference.version)},
        {u"admins"_s, toJson(conference.admins)}, {u"isClosed"_s, conference.isClosed}};
}

static Conference conferenceFromJson(const QJsonObject& json)
{
    Conference conference{.id = fromHex(json[u"id"_s]),
        .name = json[u"name"_s].toString(),
        .members = numbersFromJson(json[u"members"_s]),
        .version = quint32(json[u"version"_s].toInteger(1)),
        .admins = numbersFromJson(json[u"admins"_s]),
        .isClosed = json[u"isClosed"_s].toBool()};
    if (!json.contains(u"admins"_s)) // in old files, the first member is the administrator
        conference.admins = conference.members.first(qMin(conference.members.size(), 1));
    return conference;
}

static QJsonObject toJson(const Message& message)
{
    return {
        {u"id"_s, toHex(message.id)},
        {u"conversation"_s, toHex(message.conversation)},
        {u"sender"_s, qint64(message.sender)},
        {u"receiver"_s, qint64(message.receiver)},
        {u"group"_s, toHex(message.conference)},
        {u"time"_s, qint64(message.time)},
        {u"text"_s, message.text},
        {u"isCall"_s, message.isCall},
    };
}

static Message messageFromJson(const QJsonObject& json)
{
    return {
        .id = fromHex(json[u"id"_s]),
        .conversation = fromHex(json[u"conversation"_s]),
        .sender = quint32(json[u"sender"_s].toInteger()),
        .receiver = quint32(json[u"receiver"_s].toInteger()),
        .conference = fromHex(json[u"group"_s]),
        .time = quint32(json[u"time"_s].toInteger()),
        .text = json[u"text"_s].toString(),
        .isCall = json[u"isCall"_s].toBool(),
    };
}

static QJsonObject toJson(const ReadMark& mark)
{
    return {
        {u"reader"_s, qint64(mark.reader)},
        {u"interlocutor"_s, qint64(mark.interlocutor)},
        {u"group"_s, toHex(mark.conference)},
        {u"message"_s, toHex(mark.message)},
        {u"time"_s, qint64(mark.time)},
    };
}

static ReadMark readMarkFromJson(const QJsonObject& json)
{
    return {
        .reader = quint32(json[u"reader"_s].toInteger()),
        .interlocutor = quint32(json[u"interlocutor"_s].toInteger()),
        .conference = fromHex(json[u"group"_s]),
        .message = fromHex(json[u"message"_s]),
        .time = quint32(json[u"time"_s].toInteger()),
    };
}

static QJsonArray toJson(const auto& items)
{
    QJsonArray array;
    for (const auto& item : items)
        array.append(toJson(item));
    return array;
}

DataFile::Serializer Company::snapshot() const
{
    return
        [organizations = organizations, accounts = accounts, units = scheme.units,
            nextUnit = scheme.nextId, invitations = invitations, unitInvitations = unitInvitations,
            conferences = conferences, messages = messages, readMarks = readMarks] {
            QJsonArray unitArray;
            for (const auto& [id, unit] : units)
                unitArray.append(toJson(unit));
            return QJsonDocument(QJsonObject{
                {u"organizations"_s, toJson(organizations)},
                {u"accounts"_s, toJson(accounts)},
                {u"units"_s, unitArray},
                {u"nextUnit"_s, nextUnit},
                {u"invitations"_s, toJson(invitations)},
                {u"unitInvitations"_s, toJson(unitInvitations)},
                {u"groups"_s, toJson(conferences)},
                {u"messages"_s, toJson(messages)},
                {u"readMarks"_s, toJson(readMarks)},
            });
        };
}

void Company::load(const QJsonObject& stored)
{
    for (const auto& organization : stored[u"organizations"_s].toArray())
        organizations.append(organizationFromJson(organization.toObject()));
    for (const auto& account : stored[u"accounts"_s].toArray())
        accounts.push_back(accountFromJson(account.toObject()));
    for (const auto& value : stored[u"units"_s].toArray()) {
        const Unit unit = unitFromJson(value.toObject());
        scheme.units[unit.id] = unit;
    }
    scheme.nextId = stored[u"nextUnit"_s].toInteger(scheme.nextId);
    if (!stored.contains(u"units"_s))
        loadOldSchemes(stored);
    for (const auto& invitation : stored[u"invitations"_s].toArray())
        invitations.append(invitationFromJson(invitation.toObject()));
    for (const auto& invitation : stored[u"unitInvitations"_s].toArray())
        unitInvitations.append(unitInvitationFromJson(invitation.toObject()));
    for (const auto& conference : stored[u"groups"_s].toArray())
        conferences.append(conferenceFromJson(conference.toObject()));
    for (const auto& message : stored[u"messages"_s].toArray())
        messages.append(messageFromJson(message.toObject()));
    for (qsizetype i = 0; i < messages.size(); ++i)
        m_latestMessages[chatOf(messages[i])] = i;
    for (const auto& mark : stored[u"readMarks"_s].toArray())
        readMarks.append(readMarkFromJson(mark.toObject()));
}

// Converts old files. In these, only the first organization had groups, called departments. People
// could also belong to groups with subgroups, and each organization had one administrator.
void Company::loadOldSchemes(const QJsonObject& stored)
{
    auto old = stored[u"organizations"_s].toArray();
    if (old.isEmpty()) { // the oldest files contain a single organization
        old = {stored[u"organization"_s]};
        organizations.append(organizationFromJson(old[0].toObject()));
    }
    for (const auto& organization : old) {
        if (auto* admin = find(quint32(organization[u"admin"_s].toInteger())))
            admin->isAdmin = true;
    }
    for (const auto& value : stored[u"departments"_s].toArray()) {
        const Unit unit = unitFromJson(value.toObject());
        scheme.units[unit.id] = unit;
        scheme.nextId = std::max(scheme.nextId, unit.id + 1);
    }
    for (size_t i = 0; const auto& person : stored[u"accounts"_s].toArray()) {
        Account& account = accounts[i++];
        account.unit = person[u"department"_s].toInteger();
        if (account.unit && scheme.hasSubgroups(account.unit)) {
            const auto path = scheme.pathTo(account.unit) + QStringList(u"Kierownictwo"_s);
            account.unit = scheme.at(account.organization, path.join(u'/'));
        }
    }
}
