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

    feature.inSession<NewMessageSoundHandler>(20);
    feature.inSession<MessageSoundHandler>(22);
    feature.inSession<MessageNotificationHandler>(29);
    feature.inSession<CallNotificationHandler>(29);
    feature.inSession<ClearNotificationsHandler>(29);
    feature.inSession<NotificationTapHandler>(29);
    feature.inSession<UnreadBadgeHandler>(29);
    feature.inSession<PushNotificationHandler>(29);
}
