#include "company/company.h"

#include <QFile>
#include <QJsonArray>
#include <QJsonDocument>
#include <QSaveFile>

#include <algorithm>

using namespace Qt::StringLiterals;

// 16 digits: clients order ids as texts.
static constexpr quint64 firstMessageId = 0x1000000000000001;

static QString hex(quint64 id)
{
    return QString::number(id, 16);
}

static quint64 id(const QJsonValue& value)
{
    return value.toString().toULongLong(nullptr, 16);
}

static QJsonObject toJson(const QHash<quint64, quint64>& removed)
{
    QJsonObject json;
    for (const auto& [conversation, message] : removed.asKeyValueRange())
        json[hex(conversation)] = hex(message);
    return json;
}

static QHash<quint64, quint64> removedFromJson(const QJsonObject& json)
{
    QHash<quint64, quint64> removed;
    for (auto entry = json.begin(); entry != json.end(); ++entry)
        removed[id(entry.key())] = id(entry.value());
    return removed;
}

static QJsonObject toJson(const Account& account)
{
    QJsonArray waiting;
    for (const auto message : account.waiting)
        waiting.append(hex(message));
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
        {u"department"_s, account.department},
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
        .department = json[u"department"_s].toInteger(),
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
        account.waiting.append(id(message));
    const auto lastOnline = json[u"lastOnline"_s].toObject();
    for (const auto& installation : lastOnline.keys())
        account.lastOnline[installation] = lastOnline[installation].toInteger();
    return account;
}

static QJsonObject toJson(const Department& department)
{
    return {{u"id"_s, department.id}, {u"name"_s, department.name},
        {u"parent"_s, department.parent}, {u"order"_s, department.order}};
}

static Department departmentFromJson(const QJsonObject& json)
{
    return {.id = json[u"id"_s].toInteger(),
        .name = json[u"name"_s].toString(),
        .parent = json[u"parent"_s].toInteger(),
        .order = json[u"order"_s].toInt()};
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
    return {{u"id"_s, organization.id}, {u"name"_s, organization.name},
        {u"admin"_s, qint64(organization.admin)}};
}

static Organization organizationFromJson(const QJsonObject& json)
{
    return {.id = json[u"id"_s].toInteger(),
        .name = json[u"name"_s].toString(),
        .admin = quint32(json[u"admin"_s].toInteger())};
}

static QJsonArray toJson(const QList<quint32>& numbers)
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

static QJsonObject toJson(const Group& group)
{
    return {{u"id"_s, hex(group.id)}, {u"name"_s, group.name},
        {u"members"_s, toJson(group.members)}, {u"version"_s, qint64(group.version)},
        {u"admins"_s, toJson(group.admins)}, {u"isClosed"_s, group.isClosed}};
}

static Group groupFromJson(const QJsonObject& json)
{
    Group group{.id = id(json[u"id"_s]),
        .name = json[u"name"_s].toString(),
        .members = numbersFromJson(json[u"members"_s]),
        .version = quint32(json[u"version"_s].toInteger(1)),
        .admins = numbersFromJson(json[u"admins"_s]),
        .isClosed = json[u"isClosed"_s].toBool()};
    if (!json.contains(u"admins"_s)) // of the time when it was the first member
        group.admins = group.members.first(qMin(group.members.size(), 1));
    return group;
}

static QJsonObject toJson(const Message& message)
{
    return {
        {u"id"_s, hex(message.id)},
        {u"conversation"_s, hex(message.conversation)},
        {u"sender"_s, qint64(message.sender)},
        {u"receiver"_s, qint64(message.receiver)},
        {u"group"_s, hex(message.group)},
        {u"time"_s, qint64(message.time)},
        {u"text"_s, message.text},
    };
}

static Message messageFromJson(const QJsonObject& json)
{
    return {
        .id = id(json[u"id"_s]),
        .conversation = id(json[u"conversation"_s]),
        .sender = quint32(json[u"sender"_s].toInteger()),
        .receiver = quint32(json[u"receiver"_s].toInteger()),
        .group = id(json[u"group"_s]),
        .time = quint32(json[u"time"_s].toInteger()),
        .text = json[u"text"_s].toString(),
    };
}

static QJsonObject toJson(const ReadMark& mark)
{
    return {
        {u"reader"_s, qint64(mark.reader)},
        {u"interlocutor"_s, qint64(mark.interlocutor)},
        {u"group"_s, hex(mark.group)},
        {u"message"_s, hex(mark.message)},
        {u"time"_s, qint64(mark.time)},
    };
}

static ReadMark readMarkFromJson(const QJsonObject& json)
{
    return {
        .reader = quint32(json[u"reader"_s].toInteger()),
        .interlocutor = quint32(json[u"interlocutor"_s].toInteger()),
        .group = id(json[u"group"_s]),
        .message = id(json[u"message"_s]),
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

Company::Company(const QString& path, Beginning begin)
    : m_file(path)
{
    m_writing.setMaxThreadCount(1);
    m_saving.setSingleShot(true);
    m_saving.setInterval(200);
    connect(&m_saving, &QTimer::timeout, this, &Company::save);

    QFile file(path);
    if (!file.exists())
        begin(*this);
    else if (file.open(QFile::ReadOnly))
        load(QJsonDocument::fromJson(file.readAll()).object());
    if (accounts.empty())
        qFatal("%ls holds no company", qUtf16Printable(path));
}

Company::~Company()
{
    save();
    m_writing.waitForDone();
}

void Company::load(const QJsonObject& stored)
{
    for (const auto& organization : stored[u"organizations"_s].toArray())
        organizations.append(organizationFromJson(organization.toObject()));
    if (organizations.isEmpty()) // of the time when there was one
        organizations.append(organizationFromJson(stored[u"organization"_s].toObject()));
    for (const auto& account : stored[u"accounts"_s].toArray())
        accounts.push_back(accountFromJson(account.toObject()));
    for (const auto& department : stored[u"departments"_s].toArray())
        departments.append(departmentFromJson(department.toObject()));
    for (const auto& invitation : stored[u"invitations"_s].toArray())
        invitations.append(invitationFromJson(invitation.toObject()));
    for (const auto& group : stored[u"groups"_s].toArray())
        groups.append(groupFromJson(group.toObject()));
    for (const auto& message : stored[u"messages"_s].toArray())
        messages.append(messageFromJson(message.toObject()));
    for (qsizetype i = 0; i < messages.size(); ++i)
        m_latestMessages[chatOf(messages[i])] = i;
    for (const auto& mark : stored[u"readMarks"_s].toArray())
        readMarks.append(readMarkFromJson(mark.toObject()));
}

static void writeFile(const QString& path, const QByteArray& content)
{
    QSaveFile file(path);
    const bool saved
        = file.open(QFile::WriteOnly) && file.write(content) > 0 && file.flush() && file.commit();
    if (!saved)
        qCritical("%ls could not be written", qUtf16Printable(path));
}

// The large company takes its time, in which the services must answer.
void Company::save()
{
    m_writing.start(
        [=, file = m_file, companies = organizations, people = accounts, units = departments,
            wishes = invitations, conversations = groups, texts = messages, marks = readMarks] {
            const QJsonObject stored{
                {u"organizations"_s, toJson(companies)},
                {u"accounts"_s, toJson(people)},
                {u"departments"_s, toJson(units)},
                {u"invitations"_s, toJson(wishes)},
                {u"groups"_s, toJson(conversations)},
                {u"messages"_s, toJson(texts)},
                {u"readMarks"_s, toJson(marks)},
            };
            writeFile(file, QJsonDocument(stored).toJson(QJsonDocument::Compact));
        });
}

void Company::changed()
{
    if (!m_saving.isActive())
        m_saving.start();
}

Account* Company::find(const QString& numberOrEmail)
{
    const auto found = std::ranges::find_if(accounts, [&](const Account& account) {
        return QString::number(account.number) == numberOrEmail
            || account.email.compare(numberOrEmail, Qt::CaseInsensitive) == 0;
    });
    return found == accounts.end() ? nullptr : &*found;
}

Account* Company::find(quint32 number)
{
    const auto found = std::ranges::find(accounts, number, &Account::number);
    return found == accounts.end() ? nullptr : &*found;
}

Group* Company::findGroup(quint64 id)
{
    const auto found = std::ranges::find(groups, id, &Group::id);
    return found == groups.end() ? nullptr : &*found;
}

const Organization& Company::organizationOf(const Account& account) const
{
    return *std::ranges::find(organizations, account.organization, &Organization::id);
}

Account& Company::addOrganization(const QString& name)
{
    const Organization organization{.id = organizations.last().id + 1,
        .name = name,
        .admin = std::ranges::max(accounts, {}, &Account::number).number + 1};
    organizations.append(organization);
    accounts.push_back({.number = organization.admin, .organization = organization.id});
    changed();
    return accounts.back();
}

quint64 chatOfPeople(quint32 one, quint32 other)
{
    const auto [lower, higher] = std::minmax(one, other);
    return 0x3000000000000000 | quint64(lower) << 30 | higher;
}

quint64 chatOfGroup(quint64 group)
{
    return 0x2000000000000000 | group;
}

quint64 chatOf(const Message& message)
{
    return message.group ? chatOfGroup(message.group)
                         : chatOfPeople(message.sender, message.receiver);
}

const Message& Company::addMessage(Message message)
{
    static constexpr quint32 day = 24 * 60 * 60;
    message.id = messages.isEmpty() ? firstMessageId : messages.last().id + 1;
    if (message.time == 0)
        message.time = quint32(QDateTime::currentSecsSinceEpoch());
    const quint64 chat = chatOf(message);
    const auto latest = m_latestMessages.constFind(chat);
    const bool goesOn
        = latest != m_latestMessages.constEnd() && message.time < messages[*latest].time + day;
    message.conversation
        = goesOn ? messages[*latest].conversation : message.id ^ 0x5000000000000000;
    m_latestMessages[chat] = messages.size();
    messages.append(message);
    changed();
    return messages.last();
}

bool Company::takesPart(const Account& account, const Message& message) const
{
    if (!message.group)
        return message.sender == account.number || message.receiver == account.number;
    const auto group = std::ranges::find(groups, message.group, &Group::id);
    return group != groups.end() && group->members.contains(account.number);
}

QList<Message> Company::messagesFor(const Account& account, std::optional<quint64> lastKnown) const
{
    const QSet<quint64> waiting(account.waiting.begin(), account.waiting.end());
    QList<Message> found;
    std::ranges::copy_if(messages, std::back_inserter(found), [&](const Message& message) {
        const bool isWaiting = waiting.contains(message.id);
        const bool isMissed = lastKnown ? message.id > *lastKnown : isWaiting;
        // Who has been removed from a group meanwhile still reads why.
        return isMissed && message.sender != account.number
            && (isWaiting || takesPart(account, message));
    });
    return found;
}

void Company::noteRead(const ReadMark& mark)
{
    const auto former = std::ranges::find_if(readMarks, [&](const ReadMark& other) {
        return other.reader == mark.reader && other.interlocutor == mark.interlocutor
            && other.group == mark.group;
    });
    if (former == readMarks.end())
        readMarks.append(mark);
    else if (former->message < mark.message)
        *former = mark;
    changed();
}
