#pragma once

#include "feature/conversations/domain/chat_window.h"
#include "feature/conversations/domain/conversation_history_repository.h"

// Excerpts of a chat's history that aren't stored in the database. Their size is limited: messages
// added at one end replace messages at the other. The functions that fetch messages return null if
// the service isn't available.
using HistoryService = std::shared_ptr<ConversationHistoryRepository>;

// Also returns null if the message can't be found or no newer one follows.
Task<std::optional<LastMessagesResult>> excerptAround(
    HistoryService service, Interlocutor interlocutor, HistoryReference message);

Task<std::optional<LastMessagesResult>> withOlder(
    HistoryService service, Interlocutor interlocutor, LastMessagesResult excerpt);
Task<std::optional<LastMessagesResult>> withNewer(
    HistoryService service, Interlocutor interlocutor, LastMessagesResult excerpt);

// Converts between an excerpt and the window that a chat shows.
ChatWindow windowOf(const LastMessagesResult& excerpt);
LastMessagesResult excerptOf(const ChatWindow& window);
