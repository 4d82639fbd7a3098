#pragma once

#include "feature/calls/domain/meeting_service.h"
#include "feature/conversations/domain/conversation_calls.h"

// Goes by who began a call and by its room: the news of a call's end may come before the room has
// closed, or get lost.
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
