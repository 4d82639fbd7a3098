#pragma once

#include "feature/conversations/domain/chat_window.h"
#include "feature/conversations/domain/conversation_history_repository.h"

// Parts of a history that aren't stored. They stay as large as a window: what is added at one end
// goes at the other. Nothing when the service can't be asked.
using HistoryService = std::shared_ptr<ConversationHistoryRepository>;

// Nothing either when no newer message follows.
Task<std::optional<LastMessagesResult>> excerptAround(
    HistoryService service, Interlocutor interlocutor, HistoryReference message);

Task<std::optional<LastMessagesResult>> withOlder(
    HistoryService service, Interlocutor interlocutor, LastMessagesResult excerpt);
Task<std::optional<LastMessagesResult>> withNewer(
    HistoryService service, Interlocutor interlocutor, LastMessagesResult excerpt);

// The same messages, as a chat shows them.
ChatWindow windowOf(const LastMessagesResult& excerpt);
LastMessagesResult excerptOf(const ChatWindow& window);
