#pragma once

#include "feature/conversations/domain/conversation_history_repository.h"

#include <QDate>

// Whole days in the user's time zone. Null: no limit.
struct DateRangeTimespan {
    std::optional<QDate> from;
    std::optional<QDate> to;

    HistoryTimespan toHistoryTimespan() const;

    bool operator==(const DateRangeTimespan&) const = default;
};

// Limits the conversation list and the search in it.
struct ConversationFilter {
    // Null: conversations of any time. A search for a text then covers the last 90 days.
    std::optional<DateRangeTimespan> timespan;
    bool onlyUnread = false;
    std::optional<Interlocutor> contact; // for a user, also the groups with this user

    bool isActive() const { return *this != ConversationFilter(); }

    bool operator==(const ConversationFilter&) const = default;
};
