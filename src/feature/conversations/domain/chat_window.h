#pragma once

#include "feature/conversations/domain/chat_message.h"

// A part of a conversation, with nothing missing between its messages.
struct ChatWindow {
    // Where there is more, beyond an end of this part.
    enum class Beyond : std::uint8_t { nowhere, stored, inHistory };

    std::vector<StoredChatMessage> messages; // the newest first
    Beyond newer = Beyond::nowhere;
    Beyond older = Beyond::inHistory;
    bool isKnown = false; // how much of the history is stored
    std::vector<MessageReadMarker> readMarkers; // everybody's

    bool operator==(const ChatWindow&) const = default;
};
