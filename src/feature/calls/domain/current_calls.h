#pragma once

#include "feature/calls/domain/meeting_service.h"
#include "feature/conversations/domain/conversation_calls.h"

// The running calls by conversation. Includes the user's active call until its room closes, even if
// the server has already reported its end.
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
