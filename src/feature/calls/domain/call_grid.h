#pragma once

#include "feature/calls/domain/call_room.h"

#include <algorithm>

// The participants of a call, in the order in which the call screen shows them. The pointers refer
// to the value that was passed to orderRoomParticipants().
struct OrderedParticipants {
    std::vector<const CallParticipant*> people; // the user first
    std::vector<const CallParticipant*> sharing; // participants who share their screens

    bool hasScreens() const { return !sharing.empty(); }
};

OrderedParticipants orderRoomParticipants(const CallPeople& room);

// A page shows 16 participants. While a screen is shared, the first page shows only 4 beside it.
// Returns at least 1.
int pageCount(int peopleCount, bool hasScreens);

struct PageRange {
    int start = 0;
    int end = 0; // index after the last participant of the page

    bool operator==(const PageRange&) const = default;
};

// The first page has the number 1.
PageRange pageTileRange(int page, bool hasScreens);

// Sorts `next`: items whose keys are in `former` come first, in that order. New items follow.
template <class T, class KeyOf>
std::vector<T> keepOrder(const QStringList& former, std::vector<T> next, KeyOf keyOf)
{
    std::vector<T> ordered;
    ordered.reserve(next.size());
    for (const QString& key : former) {
        const auto kept = std::ranges::find(next, key, keyOf);
        if (kept == next.end())
            continue;
        ordered.push_back(std::move(*kept));
        next.erase(kept);
    }
    std::ranges::move(next, std::back_inserter(ordered));
    return ordered;
}

// Returns the participants of the page. Participants that it already shows keep their order, and
// new ones follow.
std::vector<const CallParticipant*> updatePageTiles(PageRange range, const QStringList& shownSids,
    const std::vector<const CallParticipant*>& people);

struct GridShape {
    int columns = 1;
    int rows = 1;
    double tileAspectRatio = 0; // 0: tiles fill their cells

    bool operator==(const GridShape&) const = default;
};

GridShape computeConferenceGrid(int tileCount);
