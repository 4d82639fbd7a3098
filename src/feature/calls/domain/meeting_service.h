#pragma once

#include "core/async/async_semaphore.h"
#include "feature/calls/domain/call_room.h"
#include "feature/calls/domain/call_state.h"
#include "feature/calls/domain/known_meetings.h"
#include "feature/calls/domain/meeting_api_client.h"

// The meeting is over, or the service can't admit the user now.
class MeetingJoinFailure : public AppFailure { };

class MeetingStartFailure : public AppFailure { };

// The user has cancelled the request.
class MeetingCancelled : public AppFailure { };

// The call that this client is in.
struct ActiveMeeting {
    KnownMeeting meeting;
    std::shared_ptr<CallRoom> room;

    bool operator==(const ActiveMeeting&) const = default;
};

// Starts, joins and leaves calls. The user is in one call at most, which ends with the session.
class MeetingService : public KeptAlive {
    ValuePublisher<std::optional<ActiveMeeting>> m_activeMeeting{std::nullopt};

public:
    MeetingService(std::shared_ptr<KnownMeetings> known, std::shared_ptr<MeetingApiClient> client,
        std::shared_ptr<CallRooms> rooms, std::shared_ptr<Clock> clock);

    const ValueStream<std::optional<ActiveMeeting>> activeMeeting = m_activeMeeting;

    // Joins the call with this person or group, or starts one. The active call continues until the
    // new room is joined. A second request waits for the first one, and then replaces its call.
    Task<ApiResult<>> startMeeting(Interlocutor interlocutor);

    // Joins a call that this person or group has started. Fails if there is none.
    Task<ApiResult<>> joinMeeting(Interlocutor interlocutor);

    // Cancels all requests that are running or waiting.
    void cancelStarting() { ++m_cancelCount; }

    void leaveMeeting();

private:
    struct Admission {
        KnownMeeting meeting;
        QString token;
    };
    enum class IfNoCall : std::uint8_t { start, fail };

    Task<ApiResult<>> enter(Interlocutor interlocutor, IfNoCall ifNoCall);
    Task<ApiResult<>> switchTo(Interlocutor interlocutor, IfNoCall ifNoCall, int cancelCount);
    std::optional<KnownMeeting> knownFor(const Interlocutor& interlocutor, IfNoCall ifNoCall) const;
    Task<ApiResult<Admission>> requestAdmission(Interlocutor interlocutor, IfNoCall ifNoCall);
    Task<ApiResult<Admission>> startNew(Interlocutor interlocutor);
    Task<ApiResult<std::shared_ptr<CallRoom>>> join(Admission admission) const;
    void activate(const Admission& admission, const std::shared_ptr<CallRoom>& room);
    Task<> resolveCrossing(Admission left);
    bool isOver(const KnownMeeting& meeting, const CallRoom& room) const;
    void update();
    void end();

    std::shared_ptr<KnownMeetings> m_known;
    std::shared_ptr<MeetingApiClient> m_client;
    std::shared_ptr<CallRooms> m_rooms;
    std::shared_ptr<Clock> m_clock;
    AsyncSemaphore m_lock{1}; // only one request runs at a time
    int m_cancelCount = 0; // requests that began with a lower count are cancelled
    std::optional<Admission> m_admission; // of the active meeting, or of the last one
    CallState m_state = CallState::established; // of the active meeting
    Subscription m_end;
    Subscription m_people;
    Subscription m_timeout;
    Subscription m_knownMeetings;
};
