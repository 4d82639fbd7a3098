#pragma once

#include "core/platform/desktop/app_lifecycle_holder.h"
#include "feature/calls/domain/known_meetings.h"
#include "feature/contacts/domain/contact_directory.h"
#include "feature/push_notifications/domain/system_notification_service.h"

// Shows toasts about incoming and ended calls while the program is in the background.
struct CallNotificationHandler {
    std::shared_ptr<KnownMeetings> meetings;
    std::shared_ptr<ContactDirectory> contacts;
    std::shared_ptr<AppLifecycleHolder> lifecycle;
    std::shared_ptr<SystemNotificationService> notifications;

    [[nodiscard]] Subscription operator()() const;

private:
    void show(CallEvent event, const KnownMeeting& meeting) const;
};
