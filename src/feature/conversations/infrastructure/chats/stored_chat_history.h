/*
 * Keeps conversation histories in the local database and extends them with pages from the server.
 * Callers learn whether a request succeeded or whether older history remains; the messages
 * themselves go into the database.
 */
#pragma once

#include "core/async/shared_requests.h"
#include "core/database/local_database.h"
#include "core/database/tables/chat_tables.h"
#include "core/messaging/live_connection.h"
#include "feature/conversations/domain/chat_history.h"
#include "feature/conversations/domain/conversation_history_repository.h"

#include <QSet>

class StoredChatHistory : public ChatHistory {
public:
    StoredChatHistory(std::shared_ptr<LiveConnection> connection,
        std::shared_ptr<LocalDatabase> database,
        std::shared_ptr<ConversationHistoryRepository> service);

    bool isFollowed(const Interlocutor& interlocutor) const override;
    Task<ApiResult<>> refreshNewest(Interlocutor interlocutor) override;
    // The result is false if the stored history already reaches the beginning or the fetched page
    // does.
    Task<ApiResult<bool>> fetchOlder(Interlocutor interlocutor) override;
    Task<ApiResult<>> fetchSince(
        Interlocutor interlocutor, QString messageId, QDateTime time) override;
    // Returns false if the part doesn't join the stored history or can't be stored.
    Task<bool> extendWith(Interlocutor interlocutor, LastMessagesResult part) override;

private:
    // Null if the conversation has no row, as after its removal on this device.
    Task<std::optional<WholeHistoryEntityData>> wholeHistory(Interlocutor interlocutor);
    Task<ApiResult<LastMessagesResult>> fetchNewest(Interlocutor interlocutor);
    Task<ApiResult<bool>> fetchTextBefore(Interlocutor interlocutor, HistoryReference reference);
    Task<ApiResult<LastMessagesResult>> fetchPageBefore(
        Interlocutor interlocutor, HistoryReference reference);

    std::shared_ptr<LiveConnection> m_connection;
    std::shared_ptr<LocalDatabase> m_database;
    std::shared_ptr<ConversationHistoryRepository> m_service;
    QSet<QString> m_followed; // conversations whose new messages the server sends by itself
    SharedRequests<QString, ApiResult<LastMessagesResult>> m_newestPages;
    // Declared last so that it is destroyed first: its callback uses m_followed and m_database.
    Subscription m_connections;
};
