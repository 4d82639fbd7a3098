#include "feature/calls/domain/incoming_calls.h"

static constexpr int mostRings = 15;

IncomingCalls::IncomingCalls(std::shared_ptr<KnownMeetings> known,
    std::shared_ptr<MeetingService> meetings, std::shared_ptr<SoundPlayer> sounds)
    : m_known(std::move(known))
    , m_meetings(std::move(meetings))
    , m_sounds(std::move(sounds))
    , m_incoming(m_known->incoming.subscribe([this](const auto& meeting) { announce(meeting); }))
    , m_ended(m_known->all.subscribe([this](const auto&) { takeEnd(); }))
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

// Who calls again has left the former call, even if the news of its end got lost. Two who call each
// other at once wait for each other in two rooms, unless both ring.
void IncomingCalls::announce(const KnownMeeting& meeting)
{
    if (isTalkingWith(meeting.interlocutor))
        return;
    const auto& call = shown.value();
    if (call && (m_isJoining || (!m_isOver && call->interlocutor != meeting.interlocutor))) {
        m_waiting = meeting;
        return;
    }
    m_isOver = false;
    m_waiting.reset();
    m_shown.set(meeting);
    std::ignore = ring();
}

// Who changes from one call to another begins the new one before they leave the old one. Those whom
// they call in both would never hear of the new one.
void IncomingCalls::showWaiting()
{
    const auto next = std::exchange(m_waiting, std::nullopt);
    if (next && m_known->find(next->meetingId))
        announce(*next);
}

// While the user joins, the outcome of that tells more.
void IncomingCalls::takeEnd()
{
    const auto& call = shown.value();
    if (!call || m_isOver || m_known->find(call->meetingId))
        return;
    m_isOver = true;
    silence();
    if (m_isJoining)
        return;
    m_shown.set(std::nullopt);
    showWaiting();
}

// The user's own joining also brings the news that the call is answered.
void IncomingCalls::retract(const QString& meetingId)
{
    if (!shown.value() || shown.value()->meetingId != meetingId)
        return;
    silence();
    if (!m_isJoining)
        m_shown.set(std::nullopt);
}

// Of two who call each other one may answer too late, when the other one has come already.
void IncomingCalls::closeIfMet()
{
    if (shown.value() && m_isOver && !m_isJoining && isTalkingWith(shown.value()->interlocutor))
        m_shown.set(std::nullopt);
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
    const auto call = shown.value();
    if (!call || m_isJoining)
        co_return MeetingGivenUp();
    silence();
    m_isJoining = true;
    const ApiResult<> result = co_await m_meetings->joinMeeting(call->interlocutor);
    if (shown.value() != call)
        co_return result;
    m_isJoining = false;
    if (result)
        m_shown.set(std::nullopt);
    else if (m_isOver)
        showWaiting();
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
    silence();
    if (std::exchange(m_isJoining, false))
        m_meetings->giveUpStarting();
    m_shown.set(std::nullopt);
}
