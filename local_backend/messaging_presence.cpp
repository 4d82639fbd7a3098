// The parts of MessagingServer that send presence and the versions of profile data.
#include "messaging_server.h"

#include <algorithm>

using namespace Qt::StringLiterals;

static const QSet<quint32> statuses{
    1, 2, 3, 4, 5, 6, 20, 21, 22, 23, 24, 25, 32, 33, 34, 35, 36, 37, 38, 39, 40};
static constexpr quint32 notAvailable = 1;
static constexpr quint32 invisible = 20;
static constexpr quint32 aiBot = 40;
static constexpr quint32 useLastStatus = 0x23;
static constexpr quint32 useLastDescription = 0x2000;
static constexpr quint32 hasDescription = 0x4000;

// Sends the presence and the profile versions of `people`.
void MessagingServer::sendPeople(Session& session, const QList<const Account*>& people)
{
    if (people.isEmpty())
        return;
    QList<frames::Presence> presences;
    for (const auto* account : people)
        presences.append(presenceOf(*account, *session.account));
    send(session, frames::presences(presences));
    send(session, frames::profileVersions(people));
}

void MessagingServer::handleStatusChange(Session& session, const FieldReader& change)
{
    auto& account = *session.account;
    const FieldReader status(change.text(1));
    const auto word = quint32(status.number(1));
    const auto code = word & 0xFF;
    if (code == notAvailable)
        return; // the client is closing its connection, and close() publishes the presence
    if (!statuses.contains(code))
        return;
    if (code != useLastStatus)
        account.status = code;
    if (!(word & useLastDescription))
        account.description = QString::fromUtf8(status.text(2));
    m_company.changed();
    publishPresence(account);
}

// Sends the account's presence to all connected users, including its own devices.
void MessagingServer::publishPresence(const Account& account)
{
    for (const auto& session : m_sessions) {
        if (session->account)
            send(*session, frames::presences({presenceOf(account, *session->account)}));
    }
}

void MessagingServer::publishScheme(qint64 organization)
{
    m_company.changed();
    m_contacts.schemesChanged();
    // In milliseconds. Announcing takes a while in a large company, so the reply to the change is
    // sent first.
    static constexpr int soon = 20;
    QTimer::singleShot(soon, this, [=, this] { announceLists(organization); });
}

void MessagingServer::announceLists(qint64 organization)
{
    QSet<quint32> members;
    for (const auto& session : m_sessions) {
        if (session->account && session->account->organization == organization)
            members.insert(session->account->number);
    }
    for (const auto member : members) {
        auto& list = m_contacts.of(member);
        if (list.announced == list.version)
            continue;
        sendTo(member, frames::contactListChanged(quint32(list.version)));
        // Clients don't request the presence of new contacts.
        const auto people = peopleOn(list, list.announced);
        for (const auto& session : m_sessions) {
            if (session->account && session->account->number == member)
                sendPeople(*session, people);
        }
        list.announced = list.version;
    }
}

// Returns the people whose entries have changed after version `since` of the list.
QList<const Account*> MessagingServer::peopleOn(const ContactListRecord& list, qint64 since)
{
    QList<const Account*> people;
    for (const auto& contact : list.contacts) {
        const auto* account = contact.changed > since
            ? m_company.find(contact.valueOf(u"QVNumber"_s).toUInt())
            : nullptr;
        if (account)
            people.append(account);
    }
    return people;
}

void MessagingServer::publishVersions(const Account& account)
{
    for (const auto& session : m_sessions) {
        const auto* viewer = session->account;
        if (viewer && (viewer == &account || m_contacts.has(viewer->number, account.number)))
            send(*session, frames::profileVersions({&account}));
    }
}

frames::Presence MessagingServer::presenceOf(const Account& account, const Account& viewer) const
{
    static constexpr quint32 answersPings = 0x10;
    static constexpr quint32 mutualContact = 0x8;
    static constexpr quint32 sameCompany = 0x2000000;
    quint32 capabilities = answersPings;
    if (Company::areColleagues(account, viewer))
        capabilities |= sameCompany;
    if (m_contacts.has(viewer.number, account.number)
        && m_contacts.has(account.number, viewer.number))
        capabilities |= mutualContact;
    if (account.isBot)
        return {account.number, aiBot, {}, capabilities};
    const bool isHidden = account.status == invisible && account.number != viewer.number;
    if (isHidden || !isOnline(account))
        return {account.number, notAvailable, {}, capabilities};
    const auto flag = account.description.isEmpty() ? 0 : hasDescription;
    return {account.number, account.status | flag, account.description, capabilities};
}

bool MessagingServer::isOnline(const Account& account) const
{
    return std::ranges::any_of(
        m_sessions, [&](const auto& session) { return session->account == &account; });
}
