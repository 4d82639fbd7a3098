#pragma once

#include "core/async/task.h"
#include "core/domain/interlocutor.h"

// How far the user has read each conversation. A mark covers all messages up to its own and only
// goes on.
class ReadMarks : public KeptAlive {
public:
    // The server learns of it, when there is no connection with the next one.
    virtual Task<> markConversationRead(Interlocutor interlocutor, QString messageId) = 0;
};
