#pragma once

#include "feature/conversations/domain/chat_message.h"

// A part of a conversation without gaps between its messages.
struct ChatWindow {
    // Where the messages before or after this part can be found.
    enum class MoreMessages : std::uint8_t { none, stored, inHistory };

    std::vector<StoredChatMessage> messages; // newest first
    MoreMessages newer = MoreMessages::none;
    MoreMessages older = MoreMessages::inHistory;
    bool hasHistory = false; // false until a page of the history is stored
    std::vector<MessageReadMarker> readMarkers; // of all participants

    bool operator==(const ChatWindow&) const = default;
};
