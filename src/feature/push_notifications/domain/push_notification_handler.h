#pragma once

#include "core/platform/desktop/app_badge_service.h"
#include "core/platform/push_messaging.h"

#include <expected>

// How many conversations are unread, where the message tells it. A message that isn't as it should
// be gives the reason.
std::expected<std::optional<int>, QString> badgeCountOf(const PushMessage& message);

// Push messages keep the number on the taskbar up to date. They raise no toasts.
struct PushNotificationHandler {
    std::shared_ptr<PushMessaging> push;
    std::shared_ptr<AppBadgeService> badge;

    [[nodiscard]] Subscription operator()() const;
};
