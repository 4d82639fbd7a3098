#include "company/company.h"

#include <QRandomGenerator>

#include <algorithm>

using namespace Qt::StringLiterals;

// Clients compare ids as hexadecimal texts, so all ids need 16 digits.
static constexpr quint64 firstMessageId = 0x1000000000000001;

QString Account::firstName() const
{
    return directoryEntry[u"name"_s].toString(name.section(u' ', 0, 0));
}

QString Account::lastName() const
{
    return directoryEntry[u"surname"_s].toString(name.section(u' ', 1));
}

int Account::gender() const
{
    const auto chosen = directoryEntry.value(u"gender"_s);
    return chosen.isUndefined() ? (firstName().endsWith(u'a') ? 1 : 2) : chosen.toVariant().toInt();
}

void Account::changeDirectoryEntry(const QJsonObject& changes)
{
    // Store both names, because `name`, from which they are derived, changes below.
    const std::pair names(firstName(), lastName());
    directoryEntry[u"name"_s] = names.first;
    directoryEntry[u"surname"_s] = names.second;
    for (auto change = changes.begin(); change != changes.end(); ++change)
        directoryEntry[change.key()] = change.value();
    name = (firstName() + u' ' + lastName()).trimmed();
    ++directoryVersion;
}

Company::Company(const QString& path, Initializer initialize)
    : m_file(path, [this] { return snapshot(); })
{
    if (const auto stored = m_file.read())
        load(stored->object());
    else
        initialize(*this);
    if (accounts.empty())
        qFatal("%ls holds no company", qUtf16Printable(path));
}

Account* Company::find(const QString& numberOrEmail)
{
    auto* numbered = find(numberOrEmail.toUInt());
    if (numbered && QString::number(numbered->number) == numberOrEmail)
        return numbered;
    Account* found = nullptr;
    for (auto& account : accounts) {
        const bool hasAddress = account.email.compare(numberOrEmail, Qt::CaseInsensitive) == 0;
        // The address of a deleted account may be in use again.
        if (hasAddress && (!found || found->is(Refusal::deleted)))
            found = &account;
    }
    return found;
}

Account* Company::findPerson(qint64 personId)
{
    auto* account = find(quint32(personId - Account().personId()));
    return account && account->personId() == personId ? account : nullptr;
}

bool Company::isInUse(const QString& email)
{
    const auto* account = find(email);
    return account && !account->is(Refusal::deleted);
}

Account* Company::find(quint32 number)
{
    for (auto next = size_t(m_byNumber.size()); next < accounts.size(); ++next)
        m_byNumber[accounts[next].number] = &accounts[next];
    return m_byNumber.value(number);
}

Conference* Company::findConference(quint64 id)
{
    const auto found = std::ranges::find(conferences, id, &Conference::id);
    return found == conferences.end() ? nullptr : &*found;
}

const Organization& Company::organizationOf(const Account& account) const
{
    return *std::ranges::find(organizations, account.organization, &Organization::id);
}

Account& Company::addAccount(Account account)
{
    account.number = std::ranges::max(accounts, {}, &Account::number).number + 1;
    accounts.push_back(std::move(account));
    changed();
    return accounts.back();
}

Account& Company::addOrganization(const QString& name)
{
    organizations.append({.id = organizations.last().id + 1, .name = name});
    return addAccount({.organization = organizations.last().id, .isAdmin = true});
}

void Company::invite(const Account& sender, const Account& receiver, const Unit& unit)
{
    const auto newest = unitInvitations.isEmpty() ? 0 : unitInvitations.last().id;
    unitInvitations.removeIf([&](const UnitInvitation& earlier) {
        return earlier.receiver == receiver.number
            && scheme.find(earlier.unit)->organization == unit.organization;
    });
    unitInvitations.append({.id = newest + 1,
        .sender = sender.number,
        .receiver = receiver.number,
        .unit = unit.id,
        .time = QDateTime::currentSecsSinceEpoch()});
    changed();
}

QString Company::renewPassword(Account& account)
{
    account.password = u"orvo%1"_s.arg(QRandomGenerator::system()->bounded(100'000, 1'000'000));
    if (account.refusal == 0 || account.is(Refusal::passwordExpired))
        account.refusal = int(Refusal::temporaryPassword);
    changed();
    return account.password;
}

void Company::moveToUnit(qint64 unit, Account& account)
{
    account.unit = unit;
    account.arrival = std::ranges::max(accounts, {}, &Account::arrival).arrival + 1;
}

void Company::removeFromOrganization(Account& account)
{
    account.refusal = int(Refusal::deleted);
    account.unit = 0;
    account.isAdmin = false;
    account.contactableGroups.clear();
}

void Company::removeUnit(qint64 id)
{
    scheme.remove(id);
    for (auto& account : accounts)
        account.contactableGroups.removeAll(id);
    unitInvitations.removeIf([&](const auto& invitation) { return invitation.unit == id; });
}

void Company::removeScheme(qint64 organization)
{
    QList<qint64> groups;
    for (const auto& [id, unit] : scheme.units) {
        if (unit.organization == organization)
            groups.append(id);
    }
    for (const auto id : groups)
        removeUnit(id);
}

bool Company::areColleagues(const Account& one, const Account& other)
{
    return one.unit && other.unit && one.organization == other.organization;
}

bool Company::mayContact(const Account& account, qint64 unit) const
{
    const auto* own = scheme.find(account.unit);
    return own
        && (account.isAdmin || own->mayContactAll || unit == own->id
            || scheme.isWithin(unit, own->contactableGroups)
            || scheme.isWithin(unit, account.contactableGroups));
}

bool Company::mayContact(const Account& one, const Account& other) const
{
    return areColleagues(one, other) && mayContact(one, other.unit);
}

quint64 chatOfPeople(quint32 one, quint32 other)
{
    const auto [lower, higher] = std::minmax(one, other);
    return 0x3000000000000000 | quint64(lower) << 30 | higher;
}

quint64 chatOfConference(quint64 conference)
{
    return 0x2000000000000000 | conference;
}

quint64 chatOf(const Message& message)
{
    return message.conference ? chatOfConference(message.conference)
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
    const bool continues
        = latest != m_latestMessages.constEnd() && message.time < messages[*latest].time + day;
    message.conversation
        = continues ? messages[*latest].conversation : message.id ^ 0x5000000000000000;
    m_latestMessages[chat] = messages.size();
    messages.append(message);
    changed();
    return messages.last();
}

bool Company::isParticipant(const Account& account, const Message& message) const
{
    if (!message.conference)
        return message.sender == account.number || message.receiver == account.number;
    const auto conference = std::ranges::find(conferences, message.conference, &Conference::id);
    return conference != conferences.end() && conference->members.contains(account.number);
}

QList<Message> Company::messagesFor(const Account& account, std::optional<quint64> lastKnown) const
{
    const QSet<quint64> waiting(account.waiting.begin(), account.waiting.end());
    QList<Message> found;
    std::ranges::copy_if(messages, std::back_inserter(found), [&](const Message& message) {
        const bool isWaiting = waiting.contains(message.id);
        const bool isMissed = !message.isCall && (lastKnown ? message.id > *lastKnown : isWaiting);
        if (message.sender == account.number) {
            return isMissed && message.id > account.removedEntries.value(chatOf(message));
        }
        // Former members of a conference still receive the messages from before their removal.
        return isMissed && (isWaiting || isParticipant(account, message));
    });
    return found;
}

void Company::addReadMark(const ReadMark& mark)
{
    const auto former = std::ranges::find_if(readMarks, [&](const ReadMark& other) {
        return other.reader == mark.reader && other.interlocutor == mark.interlocutor
            && other.conference == mark.conference;
    });
    if (former == readMarks.end())
        readMarks.append(mark);
    else if (former->message < mark.message)
        *former = mark;
    changed();
}
