#pragma once

#include "core/async/stream.h"
#include "core/domain/interlocutor.h"

// The conversation that the user looks at. The window's router says which.
class OpenInterlocutorHolder {
protected:
    OpenInterlocutorHolder() = default;

    ValuePublisher<std::optional<Interlocutor>> m_chat{std::nullopt};
    ValuePublisher<std::optional<Interlocutor>> m_chatOrProfile{std::nullopt};

public:
    const ValueStream<std::optional<Interlocutor>> chat = m_chat;
    const ValueStream<std::optional<Interlocutor>> chatOrProfile = m_chatOrProfile;
};
