#pragma once

#include "feature/calls/domain/call_room.h"

#include <algorithm>

// Those in a call, in the order of its screen. They belong to the value that was ordered.
struct OrderedParticipants {
    std::vector<const CallParticipant*> people; // the user first
    std::vector<const CallParticipant*> sharing; // their screens

    bool hasScreens() const { return !sharing.empty(); }
};

OrderedParticipants orderRoomParticipants(const CallPeople& room);

// Sixteen people fit on a page, beside a shared screen only four. At least one page.
int pageCount(int peopleCount, bool hasScreens);

struct PageRange {
    int start = 0;
    int end = 0; // the first one that isn't on the page

    bool operator==(const PageRange&) const = default;
};

// Pages begin with 1.
PageRange pageTileRange(int page, bool hasScreens);

// Those who were there, by their keys, keep their order, and newcomers follow.
template <class T, class KeyOf>
std::vector<T> inFormerOrder(const QStringList& former, std::vector<T> next, KeyOf keyOf)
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

// Who is on the page: those who were shown and still belong there keep their order, and newcomers
// follow.
std::vector<const CallParticipant*> updatePageTiles(PageRange range, const QStringList& shownSids,
    const std::vector<const CallParticipant*>& people);

struct GridShape {
    int columns = 1;
    int rows = 1;
    double tileAspectRatio = 0; // 0: as it comes

    bool operator==(const GridShape&) const = default;
};

GridShape computeConferenceGrid(int tileCount);
