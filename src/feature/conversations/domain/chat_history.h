#pragma once

#include "core/async/stream.h"
#include "feature/conversations/domain/conversation_history_repository.h"

// Stores pages of the history service in the database, and knows from which message on each
// conversation is stored without a gap.
class ChatHistory : public KeptAlive {
protected:
    StreamPublisher<Interlocutor> m_newestStored;

public:
    // Whether the newest page was stored over the current connection. From then on the server sends
    // every new message by itself.
    virtual bool isFollowed(const Interlocutor& interlocutor) const = 0;

    // Fetches and stores the newest page, unless the conversation is followed already.
    virtual Task<ApiResult<>> refreshNewest(Interlocutor interlocutor) = 0;

    // Fetches and stores the messages before the stored ones, page by page until one has a text.
    // Returns false once the conversation is stored from its beginning.
    virtual Task<ApiResult<bool>> fetchOlder(Interlocutor interlocutor) = 0;

    // Fetches the newest page again and stores all messages after `messageId`, or after `time` if
    // `messageId` is empty.
    virtual Task<ApiResult<>> fetchSince(
        Interlocutor interlocutor, QString messageId, QDateTime time)
        = 0;

    // Stores `part` if there is no gap between it and the stored messages. Otherwise returns false.
    virtual Task<bool> extendWith(Interlocutor interlocutor, LastMessagesResult part) = 0;

    // Publishes each conversation whose newest page was stored.
    const Stream<Interlocutor> newestStored = m_newestStored;
};
