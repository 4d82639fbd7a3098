#pragma once

#include "feature/conversations/domain/conversation_history_repository.h"

#include <QDate>

// Whole days of the user's calendar. An end that isn't given is open.
struct DateRangeTimespan {
    std::optional<QDate> from;
    std::optional<QDate> to;

    HistoryTimespan inHistory() const;

    bool operator==(const DateRangeTimespan&) const = default;
};

// What narrows the conversation list and the search in it.
struct ConversationFilter {
    std::optional<DateRangeTimespan> timespan; // the last 90 days without one
    bool onlyUnread = false;
    std::optional<Interlocutor> contact; // of a person also the groups that they are in

    bool isActive() const { return *this != ConversationFilter(); }

    bool operator==(const ConversationFilter&) const = default;
};
