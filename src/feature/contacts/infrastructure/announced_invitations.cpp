#include "feature/contacts/infrastructure/announced_invitations.h"

#include "core/log/log.h"

#include <algorithm>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

Task<ApiResult<>> NotificationStateService::setState(
    QString notificationId, QString state, WhenOffline whenOffline) const
{
    const ApiRequest request{.method = "POST",
        .path = {u"state"_s, u"uin,%1"_s.arg(ownNumber)},
        .body = FormFields{{u"id"_s, notificationId}, {u"state"_s, state}},
        .whenOffline = whenOffline};
    return http.send(request, ignoreResult);
}

AnnouncedInvitations::AnnouncedInvitations(std::shared_ptr<QVClient> client,
    std::shared_ptr<ContactDirectory> directory, std::shared_ptr<ContactEdits> edits,
    std::shared_ptr<TemporaryContacts> people,
    std::shared_ptr<NotificationStateService> notifications, std::shared_ptr<Clock> clock)
    : m_client(std::move(client))
    , m_directory(std::move(directory))
    , m_edits(std::move(edits))
    , m_people(std::move(people))
    , m_notifications(std::move(notifications))
    , m_clock(std::move(clock))
{
}

Subscription AnnouncedInvitations::start()
{
    return {
        m_client->incomingPackets.subscribe([this](const ServerPacket& packet) {
            if (const auto* event = std::get_if<QVServerEventGenericMessage>(&packet))
                add(readNotifications(*event));
        }),
        m_directory->book.subscribe([this](const auto&) { update(); }),
    };
}

void AnnouncedInvitations::add(const ServerNotifications& notifications)
{
    m_answered.unite({notifications.answered.begin(), notifications.answered.end()});
    QList<ContactInvitation> added;
    for (const ContactInvitation& invitation : notifications.invitations) {
        const auto held = std::ranges::find(
            m_invitations, invitation.notificationId, &ContactInvitation::notificationId);
        if (held == m_invitations.end())
            added.append(invitation);
    }
    m_invitations = added + m_invitations;
    if (notifications.areNew)
        m_new += added;
    if (std::exchange(m_isUpdatePending, true))
        return; // invitations that arrive together are shown together
    m_updating = m_clock->after(0ms, [this] {
        m_isUpdatePending = false;
        update();
        m_arrived.set(arrived.value() + std::exchange(m_new, {}));
    });
}

void AnnouncedInvitations::update()
{
    QList<ContactInvitation> open;
    QSet<qint64> strangers;
    std::vector<qint64> newStrangers;
    for (const ContactInvitation& invitation : m_invitations) {
        const auto contact = m_directory->find(invitation.sender);
        const bool isListed = contact && contact->kind != ContactKind::temporary;
        if (isListed || m_answered.contains(invitation.notificationId))
            continue;
        open.append(invitation);
        const qint64 number = invitation.sender.id.toLongLong();
        if ((contact && !contact->isFormer) || number <= 0 || strangers.contains(number))
            continue;
        strangers.insert(number);
        if (!m_strangers.contains(number))
            newStrangers.push_back(number);
    }
    m_strangers = strangers;
    m_pending.set(open);
    std::ignore = m_people->add(std::move(newStrangers)); // loads their names
}

void AnnouncedInvitations::markAnswered(const QString& notificationId)
{
    m_answered.insert(notificationId);
    update();
}

Task<ApiResult<>> AnnouncedInvitations::acceptContactInvitation(ContactInvitation invitation)
{
    const ApiResult<> added = co_await m_edits->addContact(invitation.sender.id, false);
    // An earlier attempt may have added the sender and failed after that.
    if (!added && !added.error().as<ContactAlreadyInListFailure>())
        co_return added.mapFailure([](const ApiFailure&) { return InvitationAcceptFailure(); });
    // The sender is a contact now, so the invitation stays hidden even if this request fails.
    const ApiResult<> stored = co_await m_notifications->setState(
        invitation.notificationId, u"NS_READ"_s, WhenOffline::waits);
    if (!stored) {
        logError(u"Failed to mark an accepted invitation as read"_s, *stored.error().error);
    }
    markAnswered(invitation.notificationId);
    co_return {};
}

Task<ApiResult<>> AnnouncedInvitations::rejectContactInvitation(ContactInvitation invitation)
{
    const ApiResult<> stored
        = co_await m_notifications->setState(invitation.notificationId, u"NS_DELETED"_s);
    if (!stored)
        co_return stored.mapFailure([](const ApiFailure&) { return InvitationRejectFailure(); });
    markAnswered(invitation.notificationId);
    co_return {};
}
