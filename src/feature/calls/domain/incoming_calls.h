#pragma once

#include "core/async/newest_answer.h"
#include "core/platform/desktop/sound_player.h"
#include "feature/calls/domain/meeting_service.h"

// A call that the window tells of.
struct IncomingCall {
    KnownMeeting meeting;
    CallState state = CallState::offered;

    bool operator==(const IncomingCall&) const = default;
};

// Rings when somebody calls, and says who until that is answered. Calls that come meanwhile ring
// when it is their turn, if they still go on.
class IncomingCalls : public KeptAlive {
    ValuePublisher<std::optional<IncomingCall>> m_shown{std::nullopt};

public:
    IncomingCalls(std::shared_ptr<KnownMeetings> known, std::shared_ptr<MeetingService> meetings,
        std::shared_ptr<SoundPlayer> sounds);

    const ValueStream<std::optional<IncomingCall>> shown = m_shown;

    // After a failure the call stays, so that the user sees what happened to it. If it is over it
    // gives way to the next one.
    Task<ApiResult<>> join();

    // Also ends the joining. The caller isn't told.
    void decline();
    void close();

    void closeAll();

private:
    void announce(const KnownMeeting& meeting);
    void closeIfOver();
    void closeIfMet();
    void retract(const QString& meetingId);
    bool isTalkingWith(const Interlocutor& interlocutor) const;
    std::optional<KnownMeeting> takeNext();
    void show(const std::optional<KnownMeeting>& meeting);
    Task<> ring();
    void silence();

    std::shared_ptr<KnownMeetings> m_known;
    std::shared_ptr<MeetingService> m_meetings;
    std::shared_ptr<SoundPlayer> m_sounds;
    NewestAnswer m_rings;
    QList<KnownMeeting> m_waiting; // in the order in which they came
    Subscription m_incoming;
    Subscription m_ended;
    Subscription m_answered;
    Subscription m_people;
    Subscription m_activeMeeting;
};
