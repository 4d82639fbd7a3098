#pragma once

#include "feature/calls/domain/meeting_service.h"
#include "feature/conversations/domain/conversation_calls.h"

// The running calls by conversation. The call that the user is in takes precedence over the
// server's signals: the signal that it has ended may arrive before the room has closed.
class CurrentCalls : public ConversationCalls {
public:
    CurrentCalls(std::shared_ptr<KnownMeetings> known, std::shared_ptr<MeetingService> meetings);

private:
    void update();

    std::shared_ptr<KnownMeetings> m_known;
    std::shared_ptr<MeetingService> m_meetings;
    Subscription m_knownMeetings;
    Subscription m_activeMeeting;
};
