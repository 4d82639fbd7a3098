#include "feature/calls/domain/call_grid.h"

#include <cmath>
#include <tuple>

static constexpr int pageSize = 16;
static constexpr int pageSizeBesideScreen = 4;

static bool sendsPictures(const CallParticipant& participant)
{
    return std::ranges::any_of(participant.tracks,
        [](const CallTrack& track) { return track.source != CallSource::microphone; });
}

// Participants are sorted by this key, lowest first.
static auto sortKey(const CallParticipant* participant)
{
    const auto time
        = [](const QDateTime& moment) { return moment.isValid() ? moment.toMSecsSinceEpoch() : 0; };
    return std::tuple(-participant->loudness, -time(participant->lastSpokeAt),
        !sendsPictures(*participant), time(participant->joinedAt), participant->sid);
}

OrderedParticipants orderRoomParticipants(const CallPeople& room)
{
    OrderedParticipants ordered;
    ordered.people.reserve(room.others.size() + 1);
    for (const CallParticipant& other : room.others)
        ordered.people.push_back(&other);
    std::ranges::sort(ordered.people, {}, sortKey);
    ordered.people.insert(ordered.people.begin(), &room.self);

    const auto addScreen = [&](const CallParticipant& participant) {
        if (participant.live(CallSource::screen))
            ordered.sharing.push_back(&participant);
    };
    addScreen(room.self);
    std::ranges::for_each(room.others, addScreen);
    return ordered;
}

int pageCount(int peopleCount, bool hasScreens)
{
    const int firstPageSize = hasScreens ? pageSizeBesideScreen : pageSize;
    return 1 + std::max(0, peopleCount - firstPageSize + pageSize - 1) / pageSize;
}

PageRange pageTileRange(int page, bool hasScreens)
{
    const int firstPageSize = hasScreens ? pageSizeBesideScreen : pageSize;
    const int end = firstPageSize + pageSize * (page - 1);
    return {page == 1 ? 0 : end - pageSize, end};
}

std::vector<const CallParticipant*> updatePageTiles(PageRange range, const QStringList& shownSids,
    const std::vector<const CallParticipant*>& people)
{
    const auto count = int(people.size());
    std::vector<const CallParticipant*> tiles(
        people.begin() + std::min(range.start, count), people.begin() + std::min(range.end, count));
    return keepOrder(
        shownSids.mid(0, range.end - range.start), std::move(tiles), &CallParticipant::sid);
}

GridShape computeConferenceGrid(int tileCount)
{
    const int columns = std::max(1, int(std::ceil(std::sqrt(tileCount))));
    const int rows = std::max(1, (tileCount + columns - 1) / columns);
    return {columns, rows, tileCount == 2 ? 1.6 : 0};
}
