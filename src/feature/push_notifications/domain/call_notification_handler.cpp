#include "feature/push_notifications/domain/call_notification_handler.h"

void CallNotificationHandler::show(CallEvent event, const KnownMeeting& meeting) const
{
    if (lifecycle->isResumed.value())
        return;
    const auto caller = contacts->find(meeting.interlocutor);
    notifications->show(CallNotificationData{
        .event = event,
        .meetingId = meeting.meetingId,
        .interlocutor = meeting.interlocutor,
        .name = caller ? contactDisplayName(*caller) : std::nullopt,
    });
}

Subscription CallNotificationHandler::operator()() const
{
    const auto handleEndedCalls = [self = *this, known = std::make_shared<QList<KnownMeeting>>()](
                                      const QList<KnownMeeting>& meetings) {
        std::optional<KnownMeeting> ended;
        for (const KnownMeeting& former : std::exchange(*known, meetings)) {
            if (meetings.contains(former))
                continue;
            self.notifications->removeCall(former.meetingId);
            // When a call ends, the list also drops older calls from the same person. Those
            // calls ended earlier, so only the last call gets a toast.
            ended = former;
        }
        if (ended)
            self.show(CallEvent::end, *ended);
    };
    return {
        meetings->incoming.subscribe(
            [self = *this](const KnownMeeting& meeting) { self.show(CallEvent::start, meeting); }),
        meetings->answered.subscribe([notifications = notifications](const QString& meetingId) {
            notifications->removeCall(meetingId);
        }),
        meetings->all.subscribe(handleEndedCalls),
    };
}
