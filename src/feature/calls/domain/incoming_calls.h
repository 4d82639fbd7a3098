#pragma once

#include "core/async/newest_answer.h"
#include "core/platform/desktop/sound_player.h"
#include "feature/calls/domain/meeting_service.h"

// Rings when somebody calls, and says who until that is answered. A call that comes meanwhile only
// rings if the first one ends by itself.
class IncomingCalls : public KeptAlive {
    ValuePublisher<std::optional<KnownMeeting>> m_shown{std::nullopt};

public:
    IncomingCalls(std::shared_ptr<KnownMeetings> known, std::shared_ptr<MeetingService> meetings,
        std::shared_ptr<SoundPlayer> sounds);

    const ValueStream<std::optional<KnownMeeting>> shown = m_shown;

    // After a failure the call stays, so that the user sees what happened to it. If it is over it
    // gives way to the next one.
    Task<ApiResult<>> join();

    // Also ends the joining. The caller isn't told.
    void decline();
    void close();

private:
    void announce(const KnownMeeting& meeting);
    void retract(const QString& meetingId);
    void takeEnd();
    void showWaiting();
    void closeIfMet();
    bool isTalkingWith(const Interlocutor& interlocutor) const;
    void silence();
    Task<> ring();

    std::shared_ptr<KnownMeetings> m_known;
    std::shared_ptr<MeetingService> m_meetings;
    std::shared_ptr<SoundPlayer> m_sounds;
    NewestAnswer m_rings;
    bool m_isJoining = false;
    bool m_isOver = false; // the shown meeting
    std::optional<KnownMeeting> m_waiting; // came while another one was shown
    Subscription m_incoming;
    Subscription m_ended;
    Subscription m_answered;
    Subscription m_people;
    Subscription m_activeMeeting;
};
