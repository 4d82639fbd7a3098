/*
 * Recounts the unread conversations whenever the list changes, and keeps the last number while
 * there is no list.
 */
#include "feature/conversations/presentation/unread_badge_cubit.h"

#include "core/di/service_container.h"

UnreadBadgeCubit::UnreadBadgeCubit(QObject* parent)
    : StateHolder(0, parent)
    , m_list(services().resolve<ConversationList>())
{
    m_changes = m_list->conversations.subscribe([this](const auto& conversations) {
        if (conversations)
            emit(unreadConversations(*conversations));
    });
}
