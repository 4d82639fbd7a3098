/*
 * Turns the people of the active call into the state and the tiles of the call screen. New people,
 * pinning and turning pages each pass a state to show(), which recalculates names, counts, pages
 * and tiles from m_people and then emits the result. follow() decides whether the active call is
 * still the one that the screen belongs to.
 */
#include "feature/calls/presentation/screen/meeting_screen_cubit.h"

#include "core/di/service_container.h"
#include "feature/contacts/domain/contact.h"

#include <QRegularExpression>

#include <algorithm>
#include <ranges>

using namespace Qt::StringLiterals;

// The first name, if it consists of letters from a to z, otherwise the whole name.
QString shortCallName(const QString& name)
{
    static const QRegularExpression letters(u"^[a-zA-Z]+$"_s);
    // "Anna Maria" becomes "Anna", but "Zoë Maria" stays whole because of the "ë".
    const QString first = stripNameBadges(name).section(u' ', 0, 0);
    return letters.match(first).hasMatch() ? first : name;
}

// Returns the names of the first participants. The header is one line, which has no space for more.
static QString namesIn(const CallPeople& room)
{
    QStringList names{shortCallName(room.self.name)};
    for (const CallParticipant& other : room.others | std::views::take(50))
        names.append(shortCallName(other.name));
    return names.join(u",  "_s);
}

MeetingScreenCubit::MeetingScreenCubit(QObject* parent)
    : StateHolder({}, parent)
    , m_activeMeeting(services().resolve<MeetingService>()->activeMeeting.subscribe(
          [this](const auto& active) { follow(active); }))
{
}

// The call screen belongs to one call and closes with it. If two users call each other, the room
// may change during the call.
void MeetingScreenCubit::follow(const std::optional<ActiveMeeting>& active)
{
    // The first call is compared with itself and so accepted. Afterwards a call with anybody else
    // ends the screen just as no call does.
    if (!active
        || active->meeting.interlocutor != m_interlocutor.value_or(active->meeting.interlocutor)) {
        m_peopleChanges = {};
        change([](MeetingGridState& next) { next.isOver = true; });
        return;
    }
    m_interlocutor = active->meeting.interlocutor;
    m_peopleChanges = active->room->people.subscribe([this](const CallPeople& people) {
        m_people = people;
        show(state());
    });
}

void MeetingScreenCubit::pin(const ParticipantTrack& tile)
{
    MeetingGridState next = state();
    if (next.isPinned())
        next.unpin();
    else
        next.pin = tile.isScreen ? MeetingGridState::Pin::screen : MeetingGridState::Pin::person;
    m_pinnedNumber = tile.number;
    show(next);
}

void MeetingScreenCubit::turnTo(int page)
{
    // While a tile is pinned there are no pages to turn. At either end the request is ignored.
    if (state().isPinned() || page < 1 || page > state().pageCount)
        return;
    MeetingGridState next = state();
    next.page = page;
    show(next);
}

void MeetingScreenCubit::show(MeetingGridState next)
{
    const OrderedParticipants ordered = orderRoomParticipants(m_people);
    // The pinned person may have left or stopped sharing, and then the first page returns.
    if (next.isPinned() && !pinned(next, ordered))
        next.unpin();

    next.names = namesIn(m_people);
    next.peopleCount = int(ordered.people.size());
    next.hasScreens = ordered.hasScreens();
    next.pageCount = pageCount(next.peopleCount, next.hasScreens);
    // If people leave while page 3 of 3 is shown and two pages remain, page 2 is shown.
    next.page = std::min(next.page, next.pageCount);
    std::vector<ParticipantTrack> tiles;
    for (const CallParticipant* participant : tilesOf(next, ordered))
        tiles.push_back(personTile(*participant, m_people));
    next.shape = computeConferenceGrid(int(tiles.size()));
    // tilesOf() compares with the former state and tiles, so both are replaced only after it has
    // run.
    m_tiles.setItems(std::move(tiles));
    emit(next);
}

const CallParticipant* MeetingScreenCubit::pinned(
    const MeetingGridState& next, const OrderedParticipants& ordered) const
{
    // A screen is searched only among those who share, so its pin ends with the sharing even if
    // the person stays.
    const auto& candidates
        = next.pin == MeetingGridState::Pin::screen ? ordered.sharing : ordered.people;
    const auto found = std::ranges::find(candidates, m_pinnedNumber, &CallParticipant::number);
    return found == candidates.end() ? nullptr : *found;
}

std::vector<const CallParticipant*> MeetingScreenCubit::tilesOf(
    const MeetingGridState& next, const OrderedParticipants& ordered) const
{
    // A pinned screen takes the place of all tiles.
    if (next.pin == MeetingGridState::Pin::screen)
        return {};
    // Not null, because show() has already removed a pin whose participant is gone.
    if (next.isPinned())
        return {pinned(next, ordered)};
    QStringList shown;
    // The shown tiles count only if they belong to the same page. After a page turn or an
    // unpinning the list stays empty, so the page is filled without regard to the former tiles.
    if (!state().isPinned() && next.page == state().page) {
        for (const ParticipantTrack& tile : m_tiles.items())
            shown.append(tile.sid);
    }
    return updatePageTiles(pageTileRange(next.page, next.hasScreens), shown, ordered.people);
}
