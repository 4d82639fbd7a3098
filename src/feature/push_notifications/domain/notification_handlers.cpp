#include "feature/push_notifications/domain/notification_handlers.h"

using namespace Qt::StringLiterals;

Subscription MessageNotificationHandler::operator()() const
{
    return tracker->incomingTexts.subscribe(
        [self = *this](const IncomingChatMessage& text) { self.notifyOf(text); });
}

void MessageNotificationHandler::notifyOf(const IncomingChatMessage& text) const
{
    const bool hasWaited = text.timestamp <= client->loginTime.value();
    if (hasWaited || open->chat.value() == text.interlocutor)
        return;

    const bool isGroup = text.interlocutor.isConference();
    const auto sender = contacts->find({text.sender, InterlocutorType::user});
    const auto group = isGroup ? contacts->find(text.interlocutor) : nullptr;
    // In a group, strangers are shown by their numbers.
    const bool isNamed = sender && !(isGroup && sender->kind == ContactKind::temporary);
    notifications->show({
        .interlocutor = text.interlocutor,
        .messageId = text.messageId,
        .text = text.text,
        .sender = text.sender,
        .senderName = isNamed ? contactDisplayName(*sender) : std::nullopt,
        .conferenceName = group ? contactDisplayName(*group) : std::nullopt,
    });
}

Subscription ClearNotificationsHandler::operator()() const
{
    return {
        lifecycle->isResumed.subscribe([notifications = notifications](bool isResumed) {
            if (isResumed)
                notifications->removeAll();
        }),
        open->chat.subscribe(
            [notifications = notifications](const std::optional<Interlocutor>& chat) {
                if (chat)
                    notifications->removeTexts(*chat);
            }),
        tracker->forwardedReads.subscribe(
            [notifications = notifications](const ForwardedReadNotice& read) {
                notifications->removeRead(read.interlocutor, read.messageId);
            }),
        tracker->readMarkers.subscribe([self = *this](const MessageReadMarker& mark) {
            const auto& user = self.client->signedInUser.value();
            if (user && mark.reader == QString::number(user->number))
                self.notifications->removeRead(mark.interlocutor, mark.messageId);
        }),
        Subscription(std::shared_ptr<void>(
            nullptr, [notifications = notifications](void*) { notifications->removeAll(); })),
    };
}

Subscription NotificationTapHandler::operator()() const
{
    return notifications->taps.subscribe(
        [self = *this](const std::optional<Interlocutor>& interlocutor) {
            self.window->showWindow();
            if (!interlocutor)
                return;
            const QString type = QString::number(int(interlocutor->type));
            self.links->receive(
                QUrl(u"orvo://open/conversations/chat/%1/%2"_s.arg(interlocutor->id, type)));
        });
}
