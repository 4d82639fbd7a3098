#pragma once

#include "core/async/newest_request.h"
#include "core/platform/desktop/sound_player.h"
#include "feature/calls/domain/meeting_service.h"

// An incoming call that the window shows.
struct IncomingCall {
    KnownMeeting meeting;
    CallState state = CallState::offered;

    bool operator==(const IncomingCall&) const = default;
};

// Rings for an incoming call and keeps it in `shown` until it is answered. Further calls wait, and
// ring afterwards if they haven't ended.
class IncomingCalls : public KeptAlive {
    ValuePublisher<std::optional<IncomingCall>> m_shown{std::nullopt};

public:
    IncomingCalls(std::shared_ptr<KnownMeetings> known, std::shared_ptr<MeetingService> meetings,
        std::shared_ptr<SoundPlayer> sounds);

    const ValueStream<std::optional<IncomingCall>> shown = m_shown;

    // Joins the shown call. After a failure the call stays visible with its new state, unless it
    // has ended and another call is waiting.
    Task<ApiResult<>> join();

    // These also cancel join(). The caller isn't notified.
    void decline();
    void close();

    void closeAll();

private:
    void announce(const KnownMeeting& meeting);
    void closeIfOver();
    void closeIfConnected();
    void closeAnswered(const QString& meetingId);
    bool isTalkingWith(const Interlocutor& interlocutor) const;
    std::optional<KnownMeeting> takeNext();
    void show(const std::optional<KnownMeeting>& meeting);
    Task<> ring();
    void stopRinging();

    std::shared_ptr<KnownMeetings> m_known;
    std::shared_ptr<MeetingService> m_meetings;
    std::shared_ptr<SoundPlayer> m_sounds;
    NewestRequest m_rings;
    QList<KnownMeeting> m_waiting; // oldest first
    Subscription m_incoming;
    Subscription m_ended;
    Subscription m_answered;
    Subscription m_people;
    Subscription m_activeMeeting;
};
