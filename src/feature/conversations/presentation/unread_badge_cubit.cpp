#include "feature/conversations/presentation/unread_badge_cubit.h"

#include "core/di/service_container.h"

#include <algorithm>

UnreadBadgeCubit::UnreadBadgeCubit(QObject* parent)
    : StateHolder(0, parent)
    , m_list(services().resolve<ConversationList>())
{
    m_changes = m_list->conversations.subscribe([this](const auto& conversations) {
        if (conversations)
            emit(int(std::ranges::count(*conversations, true, &ListedConversation::isUnread)));
    });
}
