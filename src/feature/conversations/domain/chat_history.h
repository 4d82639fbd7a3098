#pragma once

#include "core/async/stream.h"
#include "feature/conversations/domain/conversation_history_repository.h"

// Brings the pages of the history service into the database, and knows how far down each
// conversation is stored without a gap.
class ChatHistory : public KeptAlive {
protected:
    StreamPublisher<Interlocutor> m_newestStored;

public:
    // Whether the newest page was stored since the connection began: from then on every new text
    // arrives by itself.
    virtual bool isFollowed(const Interlocutor& interlocutor) const = 0;

    // Stores it, unless this was done.
    virtual Task<ApiResult<>> refreshNewest(Interlocutor interlocutor) = 0;

    // Stores what is below the first gap, down to a page that has a text. False when the
    // conversation begins there.
    virtual Task<ApiResult<bool>> fetchOlder(Interlocutor interlocutor) = 0;

    // Asks again for the newest page and stores all that came after this message; without an id,
    // all that came after this time.
    virtual Task<ApiResult<>> fetchSince(
        Interlocutor interlocutor, QString messageId, QDateTime time)
        = 0;

    // Stores a part of the history if it reaches down from what is stored without a gap.
    virtual Task<bool> extendWith(Interlocutor interlocutor, LastMessagesResult part) = 0;

    // Whose newest page has just been stored.
    const Stream<Interlocutor> newestStored = m_newestStored;
};
