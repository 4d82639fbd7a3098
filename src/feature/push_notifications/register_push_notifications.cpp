#include "core/di/feature_registration.h"
#include "feature/push_notifications/domain/call_notification_handler.h"
#include "feature/push_notifications/domain/message_sound_handlers.h"
#include "feature/push_notifications/domain/notification_handlers.h"
#include "feature/push_notifications/domain/push_notification_handler.h"
#include "feature/push_notifications/domain/unread_badge_handler.h"

void registerPushNotifications(FeatureRegistration& feature)
{
    feature.forUser(
        [](RegistrationHelper& user) { user.registerLazySingleton<SystemNotificationService>(); });

    feature.inSession<NewMessageSoundHandler>(SessionStep::notices);
    feature.inSession<MessageSoundHandler>(SessionStep::notices);
    feature.inSession<MessageNotificationHandler>(SessionStep::notices);
    feature.inSession<CallNotificationHandler>(SessionStep::notices);
    feature.inSession<ClearNotificationsHandler>(SessionStep::notices);
    feature.inSession<NotificationTapHandler>(SessionStep::notices);
    feature.inSession<UnreadBadgeHandler>(SessionStep::notices);
    feature.inSession<PushNotificationHandler>(SessionStep::notices);
}
