#pragma once

#include "core/platform/desktop/app_badge_service.h"
#include "core/platform/push_messaging.h"

#include <expected>

// Returns the number of unread conversations, if the message contains it, or the reason why the
// message is invalid.
std::expected<std::optional<int>, QString> badgeCountOf(const PushMessage& message);

// Updates the number on the program's taskbar icon. Push messages show no toasts.
struct PushNotificationHandler {
    std::shared_ptr<PushMessaging> push;
    std::shared_ptr<AppBadgeService> badge;

    [[nodiscard]] Subscription operator()() const;
};
