#pragma once

#include "core/domain/open_interlocutor.h"
#include "core/messaging/qv_client.h"
#include "core/platform/desktop/app_lifecycle_holder.h"
#include "core/platform/desktop/deep_link_holder.h"
#include "core/platform/desktop/desktop_window_service.h"
#include "feature/contacts/domain/contact_directory.h"
#include "feature/conversations/domain/message_ack_tracker.h"
#include "feature/push_notifications/domain/system_notification_service.h"

// Shows toasts for texts sent after the login, unless the user is looking at their conversation.
struct MessageNotificationHandler {
    std::shared_ptr<QVClient> client;
    std::shared_ptr<MessageAckTracker> tracker;
    std::shared_ptr<ContactDirectory> contacts;
    std::shared_ptr<OpenInterlocutorHolder> open;
    std::shared_ptr<SystemNotificationService> notifications;

    [[nodiscard]] Subscription operator()() const;

private:
    void notifyOf(const IncomingChatMessage& text) const;
};

// Removes toasts whose texts were read here or on another device. Removes all toasts when the user
// returns to the program and when the session ends.
struct ClearNotificationsHandler {
    std::shared_ptr<QVClient> client;
    std::shared_ptr<MessageAckTracker> tracker;
    std::shared_ptr<AppLifecycleHolder> lifecycle;
    std::shared_ptr<OpenInterlocutorHolder> open;
    std::shared_ptr<SystemNotificationService> notifications;

    [[nodiscard]] Subscription operator()() const;
};

// After a click on a toast, shows the window and, if the toast is about a text, its conversation.
struct NotificationTapHandler {
    std::shared_ptr<DesktopWindowService> window;
    std::shared_ptr<DeepLinkHolder> links;
    std::shared_ptr<SystemNotificationService> notifications;

    [[nodiscard]] Subscription operator()() const;
};
