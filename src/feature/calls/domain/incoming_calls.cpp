#include "feature/calls/domain/incoming_calls.h"

#include "core/api/settled.h"

static constexpr int mostRings = 15;

IncomingCalls::IncomingCalls(std::shared_ptr<KnownMeetings> known,
    std::shared_ptr<MeetingService> meetings, std::shared_ptr<SoundPlayer> sounds)
    : m_known(std::move(known))
    , m_meetings(std::move(meetings))
    , m_sounds(std::move(sounds))
    , m_incoming(m_known->incoming.subscribe([this](const auto& meeting) { announce(meeting); }))
    , m_ended(m_known->all.subscribe([this](const auto&) { closeIfOver(); }))
    , m_answered(m_known->answered.subscribe([this](const QString& id) { retract(id); }))
    , m_activeMeeting(m_meetings->activeMeeting.subscribe([this](const auto& active) {
        m_people = active ? active->room->people.subscribe([this](const auto&) { closeIfMet(); })
                          : Subscription();
    }))
{
}

bool IncomingCalls::isTalkingWith(const Interlocutor& interlocutor) const
{
    const auto& active = m_meetings->activeMeeting.value();
    return active && active->meeting.interlocutor == interlocutor
        && active->room->people.value().isSomebodyThere();
}

// Two may begin a group's call at once. An answer to one is one to both.
static bool isOneAnswer(const KnownMeeting& call, const KnownMeeting& other)
{
    return call.meetingId == other.meetingId
        || (call.interlocutor == other.interlocutor && call.interlocutor.isConference());
}

// Who calls again has left the former call, even if the news of its end got lost. Two who call each
// other at once wait for each other in two rooms, unless both ring.
void IncomingCalls::announce(const KnownMeeting& meeting)
{
    const auto& call = shown.value();
    const bool givesWay = !call || call->state == CallState::missed
        || (call->state != CallState::joining && !meeting.interlocutor.isConference()
            && call->meeting.interlocutor == meeting.interlocutor);
    if (!givesWay)
        m_waiting.append(meeting);
    else if (!isTalkingWith(meeting.interlocutor))
        show(meeting);
}

std::optional<KnownMeeting> IncomingCalls::takeNext()
{
    while (!m_waiting.isEmpty()) {
        KnownMeeting next = m_waiting.takeFirst();
        if (m_known->find(next.meetingId) && !isTalkingWith(next.interlocutor))
            return next;
    }
    return std::nullopt;
}

void IncomingCalls::show(const std::optional<KnownMeeting>& meeting)
{
    silence();
    m_shown.set(std::nullopt); // each has a dialog of its own
    if (!meeting)
        return;
    m_shown.set(IncomingCall{*meeting});
    std::ignore = ring();
}

// While the user joins, the outcome of that tells more.
void IncomingCalls::closeIfOver()
{
    const auto& call = shown.value();
    if (call && (call->state == CallState::offered || call->state == CallState::notJoined)
        && !m_known->find(call->meeting.meetingId))
        show(takeNext());
}

// Of two who call each other one may answer too late, when the other one has come already.
void IncomingCalls::closeIfMet()
{
    const auto& call = shown.value();
    if (call && call->state != CallState::joining && isTalkingWith(call->meeting.interlocutor))
        show(takeNext());
}

// The user's own joining also brings the news that the call is answered.
void IncomingCalls::retract(const QString& meetingId)
{
    const auto answered = m_known->find(meetingId);
    if (!answered)
        return;
    m_waiting.removeIf([&](const auto& next) { return isOneAnswer(next, *answered); });
    const auto& call = shown.value();
    if (call && call->state != CallState::joining && isOneAnswer(call->meeting, *answered))
        show(takeNext());
}

Task<> IncomingCalls::ring()
{
    const auto isNewest = m_rings.begin();
    for (int i = 0; i < mostRings && isNewest(); ++i) {
        if (!co_await m_sounds->playIncomingCallRing())
            break;
    }
}

void IncomingCalls::silence()
{
    m_rings.drop();
    m_sounds->stopIncomingCallRing();
}

Task<ApiResult<>> IncomingCalls::join()
{
    if (!shown.value() || shown.value()->state == CallState::joining)
        co_return MeetingGivenUp();
    const IncomingCall call{shown.value()->meeting, CallState::joining};
    silence();
    m_shown.set(call);
    const ApiResult<> result = co_await settled(m_meetings->joinMeeting(call.meeting.interlocutor));
    if (shown.value() != call)
        co_return result;

    const bool isOver = !m_known->find(call.meeting.meetingId);
    const auto next = result || isOver ? takeNext() : std::nullopt;
    if (result || next)
        show(next);
    else if (isOver)
        m_shown.set(IncomingCall{call.meeting, CallState::missed});
    else
        m_shown.set(IncomingCall{call.meeting,
            result.error().as<MeetingGivenUp>() ? CallState::offered : CallState::notJoined});
    closeIfMet();
    co_return result;
}

void IncomingCalls::decline()
{
    m_sounds->playCallEndedTone();
    close();
}

void IncomingCalls::close()
{
    if (const auto& call = shown.value()) {
        if (call->state == CallState::joining)
            m_meetings->giveUpStarting();
        m_waiting.removeIf([&](const auto& next) { return isOneAnswer(next, call->meeting); });
    }
    show(takeNext());
}

void IncomingCalls::closeAll()
{
    m_waiting.clear();
    close();
}
