#include "feature/calls/domain/known_meetings.h"

#include <algorithm>

void KnownMeetings::apply(const CallSignal& signal) const
{
    if (const auto* started = std::get_if<CallStartedSignal>(&signal)) {
        if (find(started->meeting.meetingId))
            return; // each sign-in brings it again
        add(started->meeting);
        m_incoming.publish(started->meeting);
    } else if (const auto* ended = std::get_if<CallEndedSignal>(&signal)) {
        forget(ended->meetingId);
    } else {
        m_answered.publish(std::get<CallAnsweredSignal>(signal).meetingId);
    }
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
                       return meeting.interlocutor == over->interlocutor;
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
