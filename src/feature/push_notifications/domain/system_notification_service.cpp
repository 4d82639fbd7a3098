#include "feature/push_notifications/domain/system_notification_service.h"

#include <algorithm>
#include <ranges>

using namespace std::chrono_literals;

// A conversation shows at most this many toasts within `burst`, because users can't read more.
static constexpr int maxPerBurst = 3;
static constexpr auto burst = 200ms;

// Longer than a call rings. GNOME shows no other toasts while one stays open.
static constexpr auto maxRinging = 35s;

static constexpr PictureForm roundPicture{.size = {50, 50}, .cornerRadius = 25, .isCropped = false};

SystemNotificationService::SystemNotificationService(
    std::shared_ptr<ToastNotificationService> toasts,
    std::shared_ptr<InterlocutorProfiles> profiles, std::shared_ptr<Pictures> pictures,
    std::shared_ptr<Clock> clock)
    : m_toasts(std::move(toasts))
    , m_profiles(std::move(profiles))
    , m_pictures(std::move(pictures))
    , m_clock(std::move(clock))
    , m_clicks(m_toasts->activations.subscribe([this](quint32 toast) { handleClick(toast); }))
    , m_closings(m_toasts->closings.subscribe([this](quint32 toast) {
        std::erase_if(m_notifications,
            [toast](const SharedNotification& closed) { return closed->shownAs == toast; });
    }))
{
}

void SystemNotificationService::show(const MessageNotificationData& data)
{
    const auto notification = std::make_shared<Notification>(Notification{
        .interlocutor = data.interlocutor,
        .id = data.messageId,
        .toast = toastFor(data),
        .arrivedAt = m_clock->now(),
    });
    const bool isInBurst = dropOldestOfBurst(*notification);
    m_notifications.push_back(notification);
    std::ignore = prepare(notification, data.sender, isInBurst);
}

void SystemNotificationService::show(const CallNotificationData& data)
{
    const auto notification = std::make_shared<Notification>(Notification{
        .interlocutor = data.interlocutor,
        .id = data.meetingId,
        .isCall = true,
        .toast = toastFor(data),
        .arrivedAt = m_clock->now(),
    });
    if (notification->toast.staysOpen) {
        notification->end
            = m_clock->after(maxRinging, [this, id = data.meetingId] { removeCall(id); });
    }
    m_notifications.push_back(notification);
    std::ignore = prepare(
        notification, data.interlocutor.isConference() ? QString() : data.interlocutor.id, false);
}

// If `next` exceeds the limit of a burst, removes the oldest toast of the burst and returns true.
bool SystemNotificationService::dropOldestOfBurst(const Notification& next)
{
    auto former = m_notifications | std::views::reverse
        | std::views::filter([&](const SharedNotification& notification) {
              return notification->isInSameQueue(next);
          })
        | std::views::drop(maxPerBurst - 1);
    if (former.empty() || former.front()->arrivedAt.addDuration(burst) < next.arrivedAt)
        return false;
    remove([oldest = former.front()](
               const Notification& notification) { return &notification == oldest.get(); });
    return true;
}

Task<> SystemNotificationService::prepare(
    SharedNotification notification, QString person, bool isInBurst)
{
    if (isInBurst)
        co_await waitFor(m_clock, burst);
    if (isWanted(notification))
        notification->toast.picture = co_await pictureOf(person);
    notification->isReady = true;
    sendReady(*notification);
}

Task<QImage> SystemNotificationService::pictureOf(QString person)
{
    if (person.isEmpty())
        co_return QImage(); // groups have no picture
    // The version may be unknown: for a stranger, the server reports it only after the first text.
    PictureSource source{
        .address = m_profiles->avatarUrlsOf(person).smallAddress, .isAvatar = true};
    std::ignore = m_profiles->followAvatar({person, InterlocutorType::user},
        [&source](const AvatarRecord& avatar) { source.version = avatar.version.value_or(0); });
    co_return co_await raceFirst<QImage>({
        [this, source](const Promise<QImage>& promise) {
            return m_pictures->follow(source, roundPicture,
                [promise](const ShownPicture& shown) { promise.completeOnce(shown.image); });
        },
        raceTimeout<QImage>(
            m_clock, 3s, [](const Promise<QImage>& promise) { promise.completeOnce(QImage()); }),
    });
}

// Sends the waiting toasts of the same queue in their order, up to the first one that isn't ready.
void SystemNotificationService::sendReady(const Notification& last)
{
    for (const SharedNotification& next : std::vector(m_notifications)) {
        if (next->isSent || !next->isInSameQueue(last))
            continue;
        if (!next->isReady)
            return;
        next->isSent = true;
        std::ignore = send(next);
    }
}

// The text may be read, or the user may sign out, before the desktop replies. Then the toast is
// removed again.
Task<> SystemNotificationService::send(SharedNotification notification)
{
    const std::optional<quint32> toast = co_await m_toasts->show(notification->toast);
    notification->toast = {};
    if (!toast)
        std::erase(m_notifications, notification);
    else if (isWanted(notification))
        notification->shownAs = toast;
    else
        m_toasts->remove(*toast);
}

bool SystemNotificationService::isWanted(const SharedNotification& notification) const
{
    return std::ranges::find(m_notifications, notification) != m_notifications.end();
}

void SystemNotificationService::remove(const std::function<bool(const Notification&)>& isOver)
{
    std::erase_if(m_notifications, [&](const SharedNotification& notification) {
        if (!isOver(*notification))
            return false;
        if (notification->shownAs)
            m_toasts->remove(*notification->shownAs);
        return true;
    });
}

void SystemNotificationService::removeRead(
    const Interlocutor& interlocutor, const QString& lastReadMessage)
{
    remove([&](const Notification& text) {
        return !text.isCall && text.interlocutor == interlocutor && text.id <= lastReadMessage;
    });
}

void SystemNotificationService::removeTexts(const Interlocutor& interlocutor)
{
    remove([&](const Notification& text) {
        return !text.isCall && text.interlocutor == interlocutor;
    });
}

void SystemNotificationService::removeCall(const QString& meetingId)
{
    remove([&](const Notification& call) { return call.isCall && call.id == meetingId; });
}

void SystemNotificationService::removeAll()
{
    remove([](const Notification&) { return true; });
}

void SystemNotificationService::handleClick(quint32 toast) const
{
    const auto clicked
        = std::ranges::find(m_notifications, toast, [](const SharedNotification& notification) {
              return notification->shownAs.value_or(0); // 0 is never the id of a toast
          });
    if (clicked == m_notifications.end())
        return;
    const Notification& notification = **clicked;
    m_taps.publish(notification.isCall ? std::nullopt : std::optional(notification.interlocutor));
}
