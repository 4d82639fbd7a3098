/*
 * Derives three views from the active meeting: a signal with the route to open, the state of a
 * banner and a short row of tiles. The first two subscribe to the meeting directly, while the
 * tiles get their people through ActiveRoom.
 */
#include "feature/calls/presentation/ongoing_call_cubits.h"

#include "feature/calls/domain/call_grid.h"

QString OngoingCallState::screenLocation() const
{
    // The type is written as its number, so renumbering the enum changes the route.
    return QStringLiteral("/conversations/chat/%1/%2/video-conference")
        .arg(interlocutor.id)
        .arg(int(interlocutor.type));
}

MeetingNavigationCubit::MeetingNavigationCubit(QObject* parent)
    : StateHolderBase(parent)
    , m_activeMeeting(services().resolve<MeetingService>()->activeMeeting.subscribe(
          [this](const std::optional<ActiveMeeting>& active) {
              // The end of a call emits nothing. The temporary state only serves to build the
              // route.
              if (active)
                  Q_EMIT meetingOpened(
                      OngoingCallState{.interlocutor = active->meeting.interlocutor}
                          .screenLocation());
          }))
{
}

OngoingCallBannerCubit::OngoingCallBannerCubit(QObject* parent)
    : StateHolder({}, parent)
    , m_meetings(services().resolve<MeetingService>())
    , m_activeMeeting(
          m_meetings->activeMeeting.subscribe([this](const std::optional<ActiveMeeting>& active) {
              change([&](OngoingCallState& next) {
                  next.isActive = active.has_value();
                  // Leaves just the lambda, after isActive has been cleared.
                  if (!active)
                      return;
                  next.interlocutor = active->meeting.interlocutor;
                  next.startedAt = active->meeting.startedAt;
              });
          }))
{
}

CallTilesCubit::CallTilesCubit(QObject* parent)
    : StateHolder(0, parent)
    , m_room([this](const CallPeople& room) { reload(room); })
{
}

// Shows up to five participants, or four and the number of further participants. After the call
// they stay visible while the panel closes.
void CallTilesCubit::reload(const CallPeople& room)
{
    if (room.self.sid.isEmpty())
        return;
    const auto people = orderRoomParticipants(room).people;
    // Five people give five tiles and 0 hidden, six give four tiles and 2 hidden. The number is
    // therefore never 1.
    const size_t shown = people.size() > 5 ? 4 : people.size();
    std::vector<ParticipantTrack> tiles;
    tiles.reserve(shown);
    for (size_t i = 0; i < shown; ++i)
        tiles.push_back(personTile(*people[i], room));
    m_tiles.setItems(std::move(tiles));
    emit(int(people.size() - shown));
}
