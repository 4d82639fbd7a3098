#pragma once

#include "core/api/api_result.h"
#include "core/async/task.h"
#include "feature/conversations/domain/chat_message.h"
#include "feature/conversations/domain/last_conversation.h"

// A place in a conversation's history.
struct HistoryReference {
    QString messageId;
    QString conversationId;

    bool operator==(const HistoryReference&) const = default;
};

enum class HistoryDirection : std::uint8_t { older, newer };

// A part of one conversation's history.
struct LastMessagesResult {
    // By their ids, the oldest first. Those of others are read; none has a sequence number.
    QList<StoredChatMessage> messages;

    // Where to go on. The service also keeps entries without a text, so a page may have ends but no
    // messages. Without ends there is nothing more in that direction.
    std::optional<HistoryReference> oldest;
    std::optional<HistoryReference> newest;

    int asked = 20; // so many entries at most

    bool operator==(const LastMessagesResult&) const = default;
};

// A message that a search has found.
struct MessageSearchHit {
    Interlocutor interlocutor;
    QString conversationId;
    QString messageId;
    QString senderId;
    QDateTime sentTime; // of Greenwich: thousands of local times take long
    QString content;

    bool operator==(const MessageSearchHit&) const = default;
};

// A part of a conversation, from one longer pause to the next.
struct ConversationSummary {
    Interlocutor interlocutor;
    QString conversationId;
    QDateTime beginTime;
    QString contentPreview;

    bool operator==(const ConversationSummary&) const = default;
};

// An end that isn't given is open.
struct HistoryTimespan {
    std::optional<QDateTime> begin;
    std::optional<QDateTime> end;
};

// The signed-in user's conversations as the company's services keep them. All ids have the form
// that packets give them.
class ConversationHistoryRepository : public KeptAlive {
public:
    // The 20 messages next to the reference, which isn't among them; the newest ones without it.
    // Fewer where they are too large together.
    virtual Task<ApiResult<LastMessagesResult>> fetchLastMessages(Interlocutor interlocutor,
        std::optional<HistoryReference> reference = {},
        HistoryDirection direction = HistoryDirection::older)
        = 0;

    virtual Task<ApiResult<LastConversationList>> fetchRemoteLastConversations() = 0;

    // The latest first, those of the same second by their ids.
    virtual Task<ApiResult<QList<MessageSearchHit>>> searchMessages(
        QString text, HistoryTimespan timespan)
        = 0;
    // In the service's order, which is the latest first.
    virtual Task<ApiResult<QList<ConversationSummary>>> fetchConversationSummaries(
        HistoryTimespan timespan)
        = 0;
    // Lets the service prepare for searches.
    virtual Task<ApiResult<>> requestHistoryIndex() = 0;

    // Both only for this user.
    virtual Task<ApiResult<>> removeLastConversationEntry(Interlocutor interlocutor) = 0;
    virtual Task<ApiResult<>> removeConversationHistory(Interlocutor interlocutor) = 0;
};
