#pragma once

#include "core/async/async_semaphore.h"
#include "feature/calls/domain/call_room.h"
#include "feature/calls/domain/call_state.h"
#include "feature/calls/domain/known_meetings.h"
#include "feature/calls/domain/meeting_api_client.h"

// The meeting is over, or nobody can be let in now.
class MeetingJoinFailure : public AppFailure { };

class MeetingStartFailure : public AppFailure { };

// The user has changed their mind meanwhile.
class MeetingGivenUp : public AppFailure { };

// The call that this client is in.
struct ActiveMeeting {
    KnownMeeting meeting;
    std::shared_ptr<CallRoom> room;

    bool operator==(const ActiveMeeting&) const = default;
};

// Brings the user into calls and out of them. One call at most goes on; it ends with the user's
// session.
class MeetingService : public KeptAlive {
    ValuePublisher<std::optional<ActiveMeeting>> m_activeMeeting{std::nullopt};

public:
    MeetingService(std::shared_ptr<KnownMeetings> known, std::shared_ptr<MeetingApiClient> client,
        std::shared_ptr<CallRooms> rooms, std::shared_ptr<Clock> clock);

    const ValueStream<std::optional<ActiveMeeting>> activeMeeting = m_activeMeeting;

    // Joins the call with this person or group, or begins one. A call that runs goes on until the
    // new one stands. One at a time: a second wish waits for the first, and then replaces it.
    Task<ApiResult<>> startMeeting(Interlocutor interlocutor);

    // Joins the call that others have begun.
    Task<ApiResult<>> joinMeeting(Interlocutor interlocutor);

    // Nothing that is still starting or waiting comes about.
    void giveUpStarting() { ++m_wish; }

    void leaveMeeting();

private:
    struct Admission {
        KnownMeeting meeting;
        QString token;
    };
    enum class Missing : std::uint8_t { begin, fail };

    Task<ApiResult<>> enter(Interlocutor interlocutor, Missing missing);
    Task<ApiResult<>> changeTo(Interlocutor interlocutor, Missing missing, int wish);
    std::optional<KnownMeeting> knownFor(const Interlocutor& interlocutor, Missing missing) const;
    Task<ApiResult<Admission>> admit(Interlocutor interlocutor, Missing missing);
    Task<ApiResult<Admission>> begin(Interlocutor interlocutor);
    Task<ApiResult<std::shared_ptr<CallRoom>>> join(Admission admission) const;
    void activate(const Admission& admission, const std::shared_ptr<CallRoom>& room);
    Task<> cross(Admission left);
    bool isOver(const KnownMeeting& meeting, const CallRoom& room) const;
    void update();
    void end();

    std::shared_ptr<KnownMeetings> m_known;
    std::shared_ptr<MeetingApiClient> m_client;
    std::shared_ptr<CallRooms> m_rooms;
    std::shared_ptr<Clock> m_clock;
    AsyncSemaphore m_turn{1}; // one change at a time
    int m_wish = 0; // rises when what is under way is no longer wanted
    std::optional<Admission> m_admission; // to the active meeting, or the last one
    CallState m_state = CallState::standing; // of the active meeting
    Subscription m_end;
    Subscription m_people;
    Subscription m_patience;
    Subscription m_knownMeetings;
};
