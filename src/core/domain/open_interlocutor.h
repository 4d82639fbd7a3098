#pragma once

#include "core/async/stream.h"
#include "core/domain/interlocutor.h"

// The conversation that the user is looking at. Its texts count as seen, and new texts need no
// notification.
class OpenInterlocutorHolder {
protected:
    OpenInterlocutorHolder() = default;

    ValuePublisher<std::optional<Interlocutor>> m_chat{std::nullopt};
    ValuePublisher<std::optional<Interlocutor>> m_chatOrProfile{std::nullopt};

public:
    const ValueStream<std::optional<Interlocutor>> chat = m_chat;

    // The conversation whose chat or profile is open, even if the window is in the background or
    // another page covers the chat.
    const ValueStream<std::optional<Interlocutor>> chatOrProfile = m_chatOrProfile;
};
