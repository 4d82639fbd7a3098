#include "feature/calls/domain/meeting_service.h"

#include "core/async/race.h"
#include "core/log/log.h"

using namespace Qt::StringLiterals;

// In which two who have called each other meet.
static constexpr std::chrono::seconds crossingTime(10);

// Who loses the connection for longer has left the call. Who has hung up may still come back, on
// another device or after a slip.
static constexpr std::chrono::seconds returnTime(60);
static constexpr std::chrono::seconds changeTime(10);

// Nobody else is there, or may still come back.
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
    return enter(std::move(interlocutor), Missing::begin);
}

Task<ApiResult<>> MeetingService::joinMeeting(Interlocutor interlocutor)
{
    return enter(std::move(interlocutor), Missing::fail);
}

Task<ApiResult<>> MeetingService::enter(Interlocutor interlocutor, Missing missing)
{
    const int wish = m_wish;
    const std::shared_ptr<void> turn = co_await m_turn.take();
    if (wish != m_wish)
        co_return MeetingGivenUp();
    const auto& active = activeMeeting.value();
    const auto known = knownFor(interlocutor, missing);
    if (active && active->meeting.interlocutor == interlocutor
        && (!known || known->meetingId == active->meeting.meetingId))
        co_return {};
    const ApiResult<> result = co_await changeTo(interlocutor, missing, wish);
    if (!result && wish != m_wish)
        co_return MeetingGivenUp(); // nobody wants to know why
    co_return result;
}

// Joins the new room before it leaves the old one.
Task<ApiResult<>> MeetingService::changeTo(Interlocutor interlocutor, Missing missing, int wish)
{
    const ApiResult<Admission> admission = co_await admit(interlocutor, missing);
    if (!admission)
        co_return admission.error();
    // A call that nobody wants any more only ends when somebody leaves its room.
    if (wish != m_wish && !admission->meeting.isOutgoing)
        co_return MeetingGivenUp();
    const ApiResult<std::shared_ptr<CallRoom>> room = co_await join(*admission);
    if (!room) {
        logError(u"Failed to join a meeting's room"_s, *room.error().error);
        co_return MeetingStartFailure();
    }
    if (wish != m_wish) {
        (*room)->leave();
        co_return MeetingGivenUp();
    }
    const auto& active = activeMeeting.value();
    const bool isCrossing = active && active->meeting.isOutgoing && !admission->meeting.isOutgoing
        && active->meeting.interlocutor == interlocutor;
    if (isCrossing && active->room->people.value().isSomebodyThere()
        && !(*room)->people.value().isSomebodyThere()) {
        (*room)->leave(); // the other one has been faster, and is here
        co_return {};
    }
    if (isOver(admission->meeting, **room)) {
        (*room)->leave();
        co_return MeetingJoinFailure();
    }
    const std::optional<Admission> left = m_admission;
    activate(*admission, *room);
    if (isCrossing)
        std::ignore = cross(*left);
    co_return {};
}

Task<ApiResult<std::shared_ptr<CallRoom>>> MeetingService::join(Admission admission) const
{
    co_return co_await m_rooms->join(
        admission.token, [client = m_client, id = admission.meeting.meetingId] {
            return client->joinMeetingRequest(id, WhenOffline::waits);
        });
}

// Of two who call each other both may answer. Then each is where the other was, or will soon be. So
// whoever is alone looks into the room that they have left, and stays there if the other one is in
// it. Two who do so at the same time would miss each other: who has called with the larger id takes
// longer.
Task<> MeetingService::cross(Admission left)
{
    using namespace std::chrono_literals;
    const std::shared_ptr<CallRoom> room = activeMeeting.value()->room;
    const Admission entered = *m_admission;
    const auto isHere = [&] {
        const auto& active = activeMeeting.value();
        return active && active->room == room;
    };
    const auto isAlone = [&] { return isHere() && isEmpty(*room); };
    const auto pause = left.meeting.meetingId < entered.meeting.meetingId ? 500ms : 2500ms;
    const std::vector<RaceSource<bool>> waiting{
        raceTimeout<bool>(m_clock, pause, [](const auto& end) { end.completeOnce(true); }),
        [&](const Promise<bool>& end) {
            return activeMeeting.subscribe([&, end](const auto&) {
                if (!isHere())
                    end.completeOnce(true);
            });
        },
    };
    m_state = CallState::crossing;
    bool isLate = false;
    const Subscription timer = m_clock->after(crossingTime, [&] { isLate = true; });
    while (!isLate) {
        co_await raceFirst(waiting);
        if (!isHere())
            co_return;
        const std::shared_ptr<void> turn = co_await m_turn.take();
        if (!isAlone())
            continue;
        const ApiResult<std::shared_ptr<CallRoom>> former = co_await join(left);
        if (!former)
            continue;
        if (isAlone() && (*former)->people.value().isSomebodyThere()) {
            activate(left, *former);
            std::ignore = cross(entered);
            co_return;
        }
        (*former)->leave();
    }
    if (isAlone() && !entered.meeting.interlocutor.isConference())
        co_return end(); // the other one has hung up
    if (isHere()) {
        m_state = CallState::standing;
        update();
    }
}

std::optional<KnownMeeting> MeetingService::knownFor(
    const Interlocutor& interlocutor, Missing missing) const
{
    return missing == Missing::begin ? m_known->newestWith(interlocutor)
                                     : m_known->newestFrom(interlocutor);
}

Task<ApiResult<MeetingService::Admission>> MeetingService::admit(
    Interlocutor interlocutor, Missing missing)
{
    if (const auto known = knownFor(interlocutor, missing)) {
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
    if (missing == Missing::fail)
        co_return MeetingJoinFailure();
    co_return co_await begin(interlocutor);
}

Task<ApiResult<MeetingService::Admission>> MeetingService::begin(Interlocutor interlocutor)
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

// Nobody will come any more.
bool MeetingService::isOver(const KnownMeeting& meeting, const CallRoom& room) const
{
    return !m_known->find(meeting.meetingId) && isEmpty(room);
}

// A call of two ends with the other one. A group's call waits for others.
void MeetingService::update()
{
    const auto& active = activeMeeting.value();
    if (!active || m_state == CallState::crossing)
        return;
    if (isOver(active->meeting, *active->room))
        return end();
    if (!isEmpty(*active->room)) {
        m_state = CallState::standing;
    } else if (m_state == CallState::standing && !active->meeting.interlocutor.isConference()) {
        m_state = CallState::deserted;
        const bool hasHungUp = active->room->people.value().hasOtherHungUp;
        m_patience = m_clock->after(hasHungUp ? changeTime : returnTime, [this] {
            if (activeMeeting.value() && m_state == CallState::deserted)
                end();
        });
    }
}

void MeetingService::activate(const Admission& admission, const std::shared_ptr<CallRoom>& room)
{
    if (const auto& former = activeMeeting.value())
        former->room->leave();
    m_admission = admission;
    m_state = admission.meeting.isOutgoing ? CallState::calling : CallState::standing;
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
    giveUpStarting();
    if (activeMeeting.value())
        end();
}

void MeetingService::end()
{
    const std::shared_ptr<CallRoom> room = activeMeeting.value()->room;
    room->leave();
    m_activeMeeting.set(std::nullopt);
}
