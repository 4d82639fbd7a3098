#pragma once

#include "core/api/api_result.h"
#include "core/async/task.h"
#include "feature/conversations/domain/chat_message.h"
#include "feature/conversations/domain/last_conversation.h"

// A position in a conversation's history.
struct HistoryReference {
    QString messageId;
    QString conversationId;

    bool operator==(const HistoryReference&) const = default;
};

enum class HistoryDirection : std::uint8_t { older, newer };

// A part of one conversation's history.
struct LastMessagesResult {
    // Ordered by id, oldest first. Received messages are marked as read, and all have sequence
    // number -1.
    QList<StoredChatMessage> messages;

    // The positions where the next older and the next newer page begin. A page can have them but no
    // messages, because the service also keeps entries without a text. Null if there are no more
    // entries in the requested direction.
    std::optional<HistoryReference> oldest;
    std::optional<HistoryReference> newest;

    int requestedCount = 20; // max. number of entries

    bool operator==(const LastMessagesResult&) const = default;
};

// A message that a search has found.
struct MessageSearchHit {
    Interlocutor interlocutor;
    QString conversationId;
    QString messageId;
    QString senderId;
    QDateTime sentTime; // UTC, because converting thousands of times to local time is slow
    QString content;

    bool operator==(const MessageSearchHit&) const = default;
};

// A part of a conversation, between two longer pauses.
struct ConversationSummary {
    Interlocutor interlocutor;
    QString conversationId;
    QDateTime beginTime;
    QString contentPreview;

    bool operator==(const ConversationSummary&) const = default;
};

// Null: no limit.
struct HistoryTimespan {
    std::optional<QDateTime> begin;
    std::optional<QDateTime> end;
};

// The signed-in user's conversations on the company's services. All ids have the same format as in
// packets.
class ConversationHistoryRepository : public KeptAlive {
public:
    // Up to 20 messages next to `reference`, which isn't included, or the newest messages if it is
    // null. Returns fewer if 20 are too large for one reply.
    virtual Task<ApiResult<LastMessagesResult>> fetchLastMessages(Interlocutor interlocutor,
        std::optional<HistoryReference> reference = {},
        HistoryDirection direction = HistoryDirection::older)
        = 0;

    virtual Task<ApiResult<LastConversationList>> fetchRemoteLastConversations() = 0;

    // Newest first; messages of the same second are ordered by id.
    virtual Task<ApiResult<QList<MessageSearchHit>>> searchMessages(
        QString text, HistoryTimespan timespan)
        = 0;
    // In the service's order, which is newest first.
    virtual Task<ApiResult<QList<ConversationSummary>>> fetchConversationSummaries(
        HistoryTimespan timespan)
        = 0;
    // Asks the service to build its search index.
    virtual Task<ApiResult<>> requestHistoryIndex() = 0;

    // Both functions affect only the signed-in user, not the other participants.
    virtual Task<ApiResult<>> removeLastConversationEntry(Interlocutor interlocutor) = 0;
    virtual Task<ApiResult<>> removeConversationHistory(Interlocutor interlocutor) = 0;
};
