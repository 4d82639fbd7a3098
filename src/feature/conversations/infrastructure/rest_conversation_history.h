/*
 * Declares the conversation history that is read from and changed on the server, for one user who
 * is fixed at construction. Each operation is a coroutine that builds a request and awaits one of
 * two service clients.
 */
#pragma once

#include "core/api/api_http_client.h"
#include "feature/conversations/domain/conversation_history_repository.h"

class RestConversationHistory : public ConversationHistoryRepository {
public:
    RestConversationHistory(
        quint32 userNumber, ApiHttpClient historyService, ApiHttpClient lastConversationService)
        : m_userNumber(QString::number(userNumber))
        , m_history(std::move(historyService))
        , m_lastConversations(std::move(lastConversationService))
    {
    }

    // The parameters are values, not references, because the coroutine may continue after the
    // caller's arguments are gone, and a retry uses them again.
    Task<ApiResult<LastMessagesResult>> fetchLastMessages(Interlocutor interlocutor,
        std::optional<HistoryReference> reference, HistoryDirection direction) override;
    Task<ApiResult<LastConversationList>> fetchRemoteLastConversations() override;
    Task<ApiResult<QList<MessageSearchHit>>> searchMessages(
        QString text, HistoryTimespan timespan) override;
    Task<ApiResult<QList<ConversationSummary>>> fetchConversationSummaries(
        HistoryTimespan timespan) override;
    Task<ApiResult<>> requestHistoryIndex() override;
    Task<ApiResult<>> removeLastConversationEntry(Interlocutor interlocutor) override;
    Task<ApiResult<>> removeConversationHistory(Interlocutor interlocutor) override;

private:
    // Makes a single attempt with the given page size; fetchLastMessages chooses the size and
    // repeats.
    Task<ApiResult<LastMessagesResult>> fetchPage(Interlocutor interlocutor,
        std::optional<HistoryReference> reference, HistoryDirection direction, int count);

    // Each path contains the user whose conversations are requested.
    QStringList path(const QString& operation) const
    {
        // For user 42, the operation "search" gives the parts "search" and "user,42".
        return {operation, QStringLiteral("user,") + m_userNumber};
    }

    QString m_userNumber;
    ApiHttpClient m_history;
    // Used to fetch the list and to delete one of its entries; all other requests use m_history.
    ApiHttpClient m_lastConversations;
};
