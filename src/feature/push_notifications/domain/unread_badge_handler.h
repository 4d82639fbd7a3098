#pragma once

#include "core/platform/desktop/app_badge_service.h"
#include "core/platform/desktop/desktop_window_service.h"
#include "feature/conversations/domain/conversation_list.h"

// Shows the number of unread conversations on the program's icon in the taskbar.
struct UnreadBadgeHandler {
    std::shared_ptr<ConversationList> list;
    std::shared_ptr<AppBadgeService> badge;
    std::shared_ptr<DesktopWindowService> window;

    [[nodiscard]] Subscription operator()() const;
};
