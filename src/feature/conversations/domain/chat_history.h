#pragma once

#include "core/api/api_result.h"
#include "core/async/task.h"
#include "core/domain/interlocutor.h"

// Brings the pages of the history service into the database, and knows how far down each
// conversation is stored without a gap.
class ChatHistory : public KeptAlive {
public:
    // Stores the newest page, unless this was done since the connection began: from then on every
    // new text arrives by itself.
    virtual Task<ApiResult<>> refreshNewest(Interlocutor interlocutor) = 0;

    // Stores the page below the first gap. False when the conversation begins there.
    virtual Task<ApiResult<bool>> fetchOlder(Interlocutor interlocutor) = 0;
};
