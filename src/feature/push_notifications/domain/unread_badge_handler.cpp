#include "feature/push_notifications/domain/unread_badge_handler.h"

Subscription UnreadBadgeHandler::operator()() const
{
    const auto update = [self = *this] {
        if (const ListedConversations& conversations = self.list->conversations.value())
            self.badge->setBadge(unreadConversations(*conversations));
    };
    return {
        list->conversations.subscribe([update](const auto&) { update(); }),
        window->isWindowVisible.subscribe([update](bool isVisible) {
            if (isVisible)
                update(); // some taskbars lose the number when the window is hidden
        }),
        Subscription(
            std::shared_ptr<void>(nullptr, [badge = badge](void*) { badge->clearBadge(); })),
    };
}
