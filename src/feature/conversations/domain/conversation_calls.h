#pragma once

#include "core/async/stream.h"
#include "core/domain/interlocutor.h"

#include <QHash>

enum class ConversationCall : std::uint8_t {
    noCall,
    ownCallPending, // started by this client; the user isn't in it
    inThisCall,
    callAvailable,
};

// The conversations that have a call now, and whether the user is in it.
class ConversationCalls {
protected:
    using Calls = QHash<Interlocutor, ConversationCall>;

    ValuePublisher<Calls> m_running{{}};

public:
    virtual ~ConversationCalls() = default;

    const ValueStream<Calls> running = m_running;

    ConversationCall with(const Interlocutor& interlocutor) const
    {
        return running.value().value(interlocutor, ConversationCall::noCall);
    }
};
