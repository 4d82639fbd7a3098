#include "feature/calls/domain/incoming_calls.h"

#include "core/api/settled.h"

static constexpr int maxRings = 15;

IncomingCalls::IncomingCalls(std::shared_ptr<KnownMeetings> known,
    std::shared_ptr<MeetingService> meetings, std::shared_ptr<SoundPlayer> sounds)
    : m_known(std::move(known))
    , m_meetings(std::move(meetings))
    , m_sounds(std::move(sounds))
    , m_incoming(m_known->incoming.subscribe([this](const auto& meeting) { announce(meeting); }))
    , m_ended(m_known->all.subscribe([this](const auto&) { closeIfOver(); }))
    , m_answered(m_known->answered.subscribe([this](const QString& id) { closeAnswered(id); }))
    , m_activeMeeting(m_meetings->activeMeeting.subscribe([this](const auto& active) {
        m_people = active
            ? active->room->people.subscribe([this](const auto&) { closeIfConnected(); })
            : Subscription();
    }))
{
}

bool IncomingCalls::isTalkingWith(const Interlocutor& interlocutor) const
{
    const auto& active = m_meetings->activeMeeting.value();
    return active && active->meeting.interlocutor == interlocutor
        && active->room->people.value().hasConnectedOthers();
}

// Two members may start a group's call at the same time. An answer to one call counts for both.
static bool isAnsweredWith(const KnownMeeting& call, const KnownMeeting& other)
{
    return call.meetingId == other.meetingId
        || (call.interlocutor == other.interlocutor && call.interlocutor.isConference());
}

// A caller who calls again has left the former call, even if its CallEndedSignal got lost. A call
// from a person whom the user is calling is shown, too: otherwise both would wait in two rooms.
void IncomingCalls::announce(const KnownMeeting& meeting)
{
    const auto& call = shown.value();
    const bool canReplace = !call || call->state == CallState::missed
        || (call->state != CallState::joining && !meeting.interlocutor.isConference()
            && call->meeting.interlocutor == meeting.interlocutor);
    if (!canReplace)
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
    stopRinging();
    m_shown.set(std::nullopt); // closes the dialog of the former call
    if (!meeting)
        return;
    m_shown.set(IncomingCall{*meeting});
    std::ignore = ring();
}

// Ignores a call that the user is joining: join() handles its end.
void IncomingCalls::closeIfOver()
{
    const auto& call = shown.value();
    if (call && (call->state == CallState::offered || call->state == CallState::joinFailed)
        && !m_known->find(call->meeting.meetingId))
        show(takeNext());
}

// If two users call each other, the other user may answer first. Then this call is obsolete.
void IncomingCalls::closeIfConnected()
{
    const auto& call = shown.value();
    if (call && call->state != CallState::joining && isTalkingWith(call->meeting.interlocutor))
        show(takeNext());
}

// The server also reports a call as answered when the user joins it here.
void IncomingCalls::closeAnswered(const QString& meetingId)
{
    const auto answered = m_known->find(meetingId);
    if (!answered)
        return;
    m_waiting.removeIf([&](const auto& next) { return isAnsweredWith(next, *answered); });
    const auto& call = shown.value();
    if (call && call->state != CallState::joining && isAnsweredWith(call->meeting, *answered))
        show(takeNext());
}

Task<> IncomingCalls::ring()
{
    const auto isNewest = m_rings.begin();
    for (int i = 0; i < maxRings && isNewest(); ++i) {
        if (!co_await m_sounds->playIncomingCallRing())
            break;
    }
}

void IncomingCalls::stopRinging()
{
    m_rings.drop();
    m_sounds->stopIncomingCallRing();
}

Task<ApiResult<>> IncomingCalls::join()
{
    if (!shown.value() || shown.value()->state == CallState::joining)
        co_return MeetingCancelled();
    const IncomingCall call{shown.value()->meeting, CallState::joining};
    stopRinging();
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
            result.error().as<MeetingCancelled>() ? CallState::offered : CallState::joinFailed});
    closeIfConnected();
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
            m_meetings->cancelStarting();
        m_waiting.removeIf([&](const auto& next) { return isAnsweredWith(next, call->meeting); });
    }
    show(takeNext());
}

void IncomingCalls::closeAll()
{
    m_waiting.clear();
    close();
}
