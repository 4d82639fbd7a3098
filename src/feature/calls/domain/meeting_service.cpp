#include "feature/calls/domain/meeting_service.h"

#include "core/async/race.h"
#include "core/log/log.h"

using namespace Qt::StringLiterals;

// Time in which two users who have called each other must get into the same room.
static constexpr std::chrono::seconds crossingTime(10);

// How long a personal call waits for the other user: `reconnectTime` after a lost connection,
// `rejoinTime` after a hang-up, which may be a mistake or a change to another device.
static constexpr std::chrono::seconds reconnectTime(60);
static constexpr std::chrono::seconds rejoinTime(10);

// False while the connection is lost, or while another participant is in the room or may return.
static bool isEmpty(const CallRoom& room)
{
    return room.people.value().isConnected && room.people.value().others.empty();
}

MeetingService::MeetingService(std::shared_ptr<KnownMeetings> known,
    std::shared_ptr<MeetingApiClient> client, std::shared_ptr<CallRooms> rooms,
    std::shared_ptr<Clock> clock)
    : m_known(std::move(known))
    , m_client(std::move(client))
    , m_rooms(std::move(rooms))
    , m_clock(std::move(clock))
    , m_knownMeetings(m_known->all.subscribe([this](const auto&) { update(); }))
{
}

Task<ApiResult<>> MeetingService::startMeeting(Interlocutor interlocutor)
{
    return enter(std::move(interlocutor), IfNoCall::start);
}

Task<ApiResult<>> MeetingService::joinMeeting(Interlocutor interlocutor)
{
    return enter(std::move(interlocutor), IfNoCall::fail);
}

Task<ApiResult<>> MeetingService::enter(Interlocutor interlocutor, IfNoCall ifNoCall)
{
    const int cancelCount = m_cancelCount;
    const std::shared_ptr<void> lock = co_await m_lock.take();
    if (cancelCount != m_cancelCount)
        co_return MeetingCancelled();
    const auto& active = activeMeeting.value();
    const auto known = knownFor(interlocutor, ifNoCall);
    if (active && active->meeting.interlocutor == interlocutor
        && (!known || known->meetingId == active->meeting.meetingId))
        co_return {};
    const ApiResult<> result = co_await switchTo(interlocutor, ifNoCall, cancelCount);
    if (!result && cancelCount != m_cancelCount)
        co_return MeetingCancelled(); // the reason doesn't matter any more
    co_return result;
}

// Joins the new room before it leaves the old one.
Task<ApiResult<>> MeetingService::switchTo(
    Interlocutor interlocutor, IfNoCall ifNoCall, int cancelCount)
{
    const ApiResult<Admission> admission = co_await requestAdmission(interlocutor, ifNoCall);
    if (!admission)
        co_return admission.error();
    // A call that this client has started ends only when a participant leaves its room. So the room
    // is joined, and then left, even after a cancellation.
    if (cancelCount != m_cancelCount && !admission->meeting.isOutgoing)
        co_return MeetingCancelled();
    const ApiResult<std::shared_ptr<CallRoom>> room = co_await join(*admission);
    if (!room) {
        logError(u"Failed to join a meeting's room"_s, *room.error().error);
        co_return MeetingStartFailure();
    }
    if (cancelCount != m_cancelCount) {
        (*room)->leave();
        co_return MeetingCancelled();
    }
    const auto& active = activeMeeting.value();
    const bool isCrossing = active && active->meeting.isOutgoing && !admission->meeting.isOutgoing
        && active->meeting.interlocutor == interlocutor;
    if (isCrossing && active->room->people.value().hasConnectedOthers()
        && !(*room)->people.value().hasConnectedOthers()) {
        (*room)->leave(); // the other user has already joined this user's call
        co_return {};
    }
    if (isOver(admission->meeting, **room)) {
        (*room)->leave();
        co_return MeetingJoinFailure();
    }
    const std::optional<Admission> left = m_admission;
    activate(*admission, *room);
    if (isCrossing)
        std::ignore = resolveCrossing(*left);
    co_return {};
}

Task<ApiResult<std::shared_ptr<CallRoom>>> MeetingService::join(Admission admission) const
{
    co_return co_await m_rooms->join(
        admission.token, [client = m_client, id = admission.meeting.meetingId] {
            return client->joinMeetingRequest(id, WhenOffline::waits);
        });
}

// If two users call each other, both may answer, and each ends up alone in the other's room. So a
// user who is alone rejoins the room that they have left, and stays if the other user is there. The
// meeting IDs decide who waits longer: if both switched at the same time, they would miss each
// other.
Task<> MeetingService::resolveCrossing(Admission left)
{
    using namespace std::chrono_literals;
    const std::shared_ptr<CallRoom> room = activeMeeting.value()->room;
    const Admission entered = *m_admission;
    const auto isInRoom = [&] {
        const auto& active = activeMeeting.value();
        return active && active->room == room;
    };
    const auto isAlone = [&] { return isInRoom() && isEmpty(*room); };
    const auto pause = left.meeting.meetingId < entered.meeting.meetingId ? 500ms : 2500ms;
    const std::vector<RaceSource<bool>> waiting{
        raceTimeout<bool>(m_clock, pause, [](const auto& end) { end.completeOnce(true); }),
        [&](const Promise<bool>& end) {
            return activeMeeting.subscribe([&, end](const auto&) {
                if (!isInRoom())
                    end.completeOnce(true);
            });
        },
    };
    m_state = CallState::crossing;
    bool isTimeUp = false;
    const Subscription timer = m_clock->after(crossingTime, [&] { isTimeUp = true; });
    while (!isTimeUp) {
        co_await raceFirst(waiting);
        if (!isInRoom())
            co_return;
        const std::shared_ptr<void> lock = co_await m_lock.take();
        if (!isAlone())
            continue;
        const ApiResult<std::shared_ptr<CallRoom>> former = co_await join(left);
        if (!former)
            continue;
        if (isAlone() && (*former)->people.value().hasConnectedOthers()) {
            activate(left, *former);
            std::ignore = resolveCrossing(entered);
            co_return;
        }
        (*former)->leave();
    }
    if (isAlone() && !entered.meeting.interlocutor.isConference())
        co_return end(); // the other user has hung up
    if (isInRoom()) {
        m_state = CallState::established;
        update();
    }
}

std::optional<KnownMeeting> MeetingService::knownFor(
    const Interlocutor& interlocutor, IfNoCall ifNoCall) const
{
    return ifNoCall == IfNoCall::start ? m_known->newestWith(interlocutor)
                                       : m_known->newestFrom(interlocutor);
}

Task<ApiResult<MeetingService::Admission>> MeetingService::requestAdmission(
    Interlocutor interlocutor, IfNoCall ifNoCall)
{
    if (const auto known = knownFor(interlocutor, ifNoCall)) {
        const ApiResult<MeetingTokenDto> answer
            = co_await m_client->joinMeetingRequest(known->meetingId);
        if (answer)
            co_return Admission{*known, answer->token};
        logError(u"Failed to join meeting"_s, *answer.error().error);
        const auto* refusal = answer.error().as<HttpFailure>();
        if (!refusal || refusal->statusCode >= 500)
            co_return MeetingJoinFailure();
        m_known->forget(known->meetingId);
    }
    if (ifNoCall == IfNoCall::fail)
        co_return MeetingJoinFailure();
    co_return co_await startNew(interlocutor);
}

Task<ApiResult<MeetingService::Admission>> MeetingService::startNew(Interlocutor interlocutor)
{
    const ApiResult<MeetingTokenDto> answer = interlocutor.isConference()
        ? co_await m_client->startConferenceMeetingRequest(interlocutor.id)
        : co_await m_client->startPersonalMeetingRequest(interlocutor.id);
    if (!answer) {
        logError(u"Unable to create meeting for "_s + interlocutor.id, *answer.error().error);
        co_return MeetingStartFailure();
    }
    const QString id = meetingIdFromToken(answer->token);
    if (id.isEmpty()) {
        logError(u"Unable to extract meeting id from token"_s);
        co_return MeetingStartFailure();
    }
    logDebug(u"Meeting id: "_s + id);
    const KnownMeeting meeting{id, interlocutor, m_clock->now(), true};
    m_known->add(meeting);
    co_return Admission{meeting, answer->token};
}

// Whether the meeting has ended and no other participant is in its room.
bool MeetingService::isOver(const KnownMeeting& meeting, const CallRoom& room) const
{
    return !m_known->find(meeting.meetingId) && isEmpty(room);
}

// A personal call ends when the other user stays away. A group's call waits for other members.
void MeetingService::update()
{
    const auto& active = activeMeeting.value();
    if (!active || m_state == CallState::crossing)
        return;
    if (isOver(active->meeting, *active->room))
        return end();
    if (!isEmpty(*active->room)) {
        m_state = CallState::established;
    } else if (m_state == CallState::established && !active->meeting.interlocutor.isConference()) {
        m_state = CallState::abandoned;
        const bool hasHungUp = active->room->people.value().hasLastLeaverHungUp;
        m_timeout = m_clock->after(hasHungUp ? rejoinTime : reconnectTime, [this] {
            if (activeMeeting.value() && m_state == CallState::abandoned)
                end();
        });
    }
}

void MeetingService::activate(const Admission& admission, const std::shared_ptr<CallRoom>& room)
{
    if (const auto& former = activeMeeting.value())
        former->room->leave();
    m_admission = admission;
    m_state = admission.meeting.isOutgoing ? CallState::calling : CallState::established;
    m_end = room->ended.subscribe([this, ended = room.get()](bool) {
        const auto& active = activeMeeting.value();
        if (active && active->room.get() == ended)
            m_activeMeeting.set(std::nullopt);
    });
    m_activeMeeting.set(ActiveMeeting{admission.meeting, room});
    m_people = room->people.subscribe([this](const auto&) { update(); });
}

void MeetingService::leaveMeeting()
{
    cancelStarting();
    if (activeMeeting.value())
        end();
}

void MeetingService::end()
{
    const std::shared_ptr<CallRoom> room = activeMeeting.value()->room;
    room->leave();
    m_activeMeeting.set(std::nullopt);
}
