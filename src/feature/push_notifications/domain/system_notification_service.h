#pragma once

#include "core/pictures/pictures.h"
#include "core/ui/avatars/interlocutor_profiles.h"
#include "feature/push_notifications/domain/notification_data.h"

// The toasts of one signed-in user. Each waits a moment for the picture of the sender or caller.
// The toasts of a conversation are shown in the order of its texts.
class SystemNotificationService : public KeptAlive {
    StreamPublisher<std::optional<Interlocutor>> m_taps;

public:
    SystemNotificationService(std::shared_ptr<ToastNotificationService> toasts,
        std::shared_ptr<InterlocutorProfiles> profiles, std::shared_ptr<Pictures> pictures,
        std::shared_ptr<Clock> clock);

    void show(const MessageNotificationData& data);
    void show(const CallNotificationData& data);

    // These also remove toasts that aren't shown yet.
    void removeRead(const Interlocutor& interlocutor, const QString& lastReadMessage);
    void removeTexts(const Interlocutor& interlocutor);
    void removeCall(const QString& meetingId);
    void removeAll();

    // The user clicked a toast. The value is the text's conversation, or null for a call.
    const Stream<std::optional<Interlocutor>> taps = m_taps;

private:
    struct Notification {
        Interlocutor interlocutor;
        QString id; // of the text or the call
        bool isCall = false;
        Toast toast;
        QDateTime arrivedAt;
        bool isReady = false;
        bool isSent = false;
        std::optional<quint32> shownAs;
        Subscription end; // removes a toast that stays open

        bool isInSameQueue(const Notification& other) const
        {
            return isCall == other.isCall && interlocutor == other.interlocutor;
        }
    };
    using SharedNotification = std::shared_ptr<Notification>;

    bool dropOldestOfBurst(const Notification& next);
    Task<> prepare(SharedNotification notification, QString person, bool isInBurst);
    Task<QImage> pictureOf(QString person);
    void sendReady(const Notification& last);
    Task<> send(SharedNotification notification);
    bool isWanted(const SharedNotification& notification) const;
    void remove(const std::function<bool(const Notification&)>& isOver);
    void handleClick(quint32 toast) const;

    std::shared_ptr<ToastNotificationService> m_toasts;
    std::shared_ptr<InterlocutorProfiles> m_profiles;
    std::shared_ptr<Pictures> m_pictures;
    std::shared_ptr<Clock> m_clock;
    std::vector<SharedNotification> m_notifications; // the newest is last
    Subscription m_clicks;
    Subscription m_closings;
};
