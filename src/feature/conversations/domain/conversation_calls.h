#pragma once

#include "core/async/stream.h"
#include "core/domain/interlocutor.h"

#include <QHash>

enum class ConversationCall : std::uint8_t {
    noCall,
    ownCallPending, // begun by this client, which is not in it
    inThisCall,
    callAvailable,
};

// With whom there is a call, and whether the user is in it.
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
