#include "feature/calls/domain/known_meetings.h"

#include <algorithm>

using namespace std::chrono_literals;

// Calls ring after this delay. If the user has started or answered a call on another device, the
// server reports within this time that it is answered.
static constexpr auto ringDelay = 200ms;

void KnownMeetings::apply(const CallSignal& signal)
{
    if (const auto* started = std::get_if<CallStartedSignal>(&signal)) {
        const KnownMeeting& meeting = started->meeting;
        m_unconfirmed.remove(meeting.meetingId);
        if (find(meeting.meetingId))
            return; // the server repeats the signal after each sign-in
        add(meeting);
        m_ringTimers[meeting.meetingId] = m_clock->after(ringDelay, [this, meeting] {
            m_ringTimers.erase(meeting.meetingId);
            if (find(meeting.meetingId))
                m_incoming.publish(meeting);
        });
    } else if (const auto* ended = std::get_if<CallEndedSignal>(&signal)) {
        forget(ended->meetingId);
    } else {
        const QString& id = std::get<CallAnsweredSignal>(signal).meetingId;
        m_ringTimers.erase(id);
        m_answered.publish(id);
    }
}

void KnownMeetings::beginComparison()
{
    for (const KnownMeeting& meeting : all.value())
        m_unconfirmed.insert(meeting.meetingId);
}

void KnownMeetings::endComparison()
{
    for (const QString& id : std::exchange(m_unconfirmed, {}))
        forget(id);
}

void KnownMeetings::add(const KnownMeeting& meeting) const
{
    QList<KnownMeeting> next = all.value();
    next.append(meeting);
    m_all.set(next);
}

void KnownMeetings::forget(const QString& meetingId) const
{
    const auto over = find(meetingId);
    if (!over)
        return;
    QList<KnownMeeting> next = all.value();
    const auto end = std::ranges::find(next, meetingId, &KnownMeeting::meetingId) + 1;
    next.erase(std::remove_if(next.begin(), end,
                   [&](const KnownMeeting& meeting) {
                       return meeting.meetingId == meetingId
                           || (meeting.interlocutor == over->interlocutor && !meeting.isOutgoing
                               && !meeting.interlocutor.isConference());
                   }),
        end);
    m_all.set(next);
}

std::optional<KnownMeeting> KnownMeetings::find(const QString& meetingId) const
{
    const auto& meetings = all.value();
    const auto found = std::ranges::find(meetings, meetingId, &KnownMeeting::meetingId);
    return found == meetings.end() ? std::nullopt : std::optional(*found);
}

template <class Condition>
std::optional<KnownMeeting> KnownMeetings::newest(const Condition& isWanted) const
{
    const auto& meetings = all.value();
    const auto found = std::find_if(meetings.rbegin(), meetings.rend(), isWanted);
    return found == meetings.rend() ? std::nullopt : std::optional(*found);
}

std::optional<KnownMeeting> KnownMeetings::newestWith(const Interlocutor& interlocutor) const
{
    return newest([&](const auto& meeting) { return meeting.interlocutor == interlocutor; });
}

std::optional<KnownMeeting> KnownMeetings::newestFrom(const Interlocutor& caller) const
{
    return newest(
        [&](const auto& meeting) { return meeting.interlocutor == caller && !meeting.isOutgoing; });
}
