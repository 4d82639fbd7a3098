#include "feature/calls/domain/current_calls.h"

CurrentCalls::CurrentCalls(
    std::shared_ptr<KnownMeetings> known, std::shared_ptr<MeetingService> meetings)
    : m_known(std::move(known))
    , m_meetings(std::move(meetings))
    , m_knownMeetings(m_known->all.subscribe([this](const auto&) { update(); }))
    , m_activeMeeting(m_meetings->activeMeeting.subscribe([this](const auto&) { update(); }))
{
}

// If there are several calls with a person or group, the newest one counts.
void CurrentCalls::update()
{
    Calls next;
    for (const KnownMeeting& meeting : m_known->all.value()) {
        next[meeting.interlocutor] = meeting.isOutgoing ? ConversationCall::ownCallPending
                                                        : ConversationCall::callAvailable;
    }
    if (const auto& active = m_meetings->activeMeeting.value())
        next[active->meeting.interlocutor] = ConversationCall::inThisCall;
    m_running.set(next);
}
