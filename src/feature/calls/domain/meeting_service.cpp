#include "feature/calls/domain/meeting_service.h"

#include "core/log/log.h"

using namespace Qt::StringLiterals;

// Two who answer each other's calls at once need no longer to change their rooms.
static constexpr std::chrono::seconds longestChange(3);
static constexpr std::chrono::seconds longestReturn(8);

MeetingService::MeetingService(std::shared_ptr<KnownMeetings> known,
    std::shared_ptr<MeetingApiClient> client, std::shared_ptr<CallRooms> rooms,
    std::shared_ptr<Clock> clock)
    : m_known(std::move(known))
    , m_client(std::move(client))
    , m_rooms(std::move(rooms))
    , m_clock(std::move(clock))
    , m_knownMeetings(m_known->all.subscribe([this](const auto&) {
        const auto& active = activeMeeting.value();
        if (active && !m_hasReplaced && isDeserted(active->meeting, *active->room))
            end();
    }))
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
    if (isDeserted(admission->meeting, **room)) {
        (*room)->leave();
        co_return MeetingJoinFailure();
    }
    const std::optional<Admission> former = activate(*admission, *room);
    m_hasReplaced = former.has_value();
    if (former && former->meeting.isOutgoing && !admission->meeting.isOutgoing
        && former->meeting.interlocutor == interlocutor)
        std::ignore = returnUnlessMet(*former);
    co_return {};
}

Task<ApiResult<std::shared_ptr<CallRoom>>> MeetingService::join(Admission admission) const
{
    co_return co_await m_rooms->join(
        admission.token, [client = m_client, id = admission.meeting.meetingId] {
            return client->joinMeetingRequest(id);
        });
}

// Of two who call each other both may answer. Then each is where the other was. Who has called with
// the smaller id goes back; the other one does if nobody has come, as when a third one has
// answered.
Task<> MeetingService::returnUnlessMet(Admission own)
{
    const ActiveMeeting entered = *activeMeeting.value();
    const auto isAlone = [&] {
        const CallPeople& people = entered.room->people.value();
        return people.isConnected && !people.isSomebodyThere();
    };
    const bool goesFirst = own.meeting.meetingId < entered.meeting.meetingId;
    const OnceCompleter<bool> isLeft;
    const Subscription people = entered.room->people.subscribe([&](const CallPeople&) {
        if (goesFirst && isAlone())
            isLeft.completeOnce(true);
    });
    const Subscription end = m_clock->after(
        goesFirst ? longestChange : longestReturn, [=] { isLeft.completeOnce(!goesFirst); });
    if (!co_await isLeft)
        co_return;

    const std::shared_ptr<void> turn = co_await m_turn.take();
    const auto wantsBack = [&] {
        return activeMeeting.value() == entered && isAlone()
            && (goesFirst || m_known->find(own.meeting.meetingId));
    };
    if (!wantsBack())
        co_return;
    const ApiResult<std::shared_ptr<CallRoom>> back = co_await join(own);
    if (!back)
        co_return;
    if (wantsBack())
        activate(own, *back);
    else
        (*back)->leave();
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

// The caller has hung up while the user joined, so that nobody will come any more.
bool MeetingService::isDeserted(const KnownMeeting& meeting, const CallRoom& room) const
{
    const CallPeople& people = room.people.value();
    return !meeting.isOutgoing && !m_known->find(meeting.meetingId) && people.isConnected
        && !people.isSomebodyThere();
}

// Gives the call that this one replaces.
std::optional<MeetingService::Admission> MeetingService::activate(
    const Admission& admission, const std::shared_ptr<CallRoom>& next)
{
    const auto former = activeMeeting.value();
    if (former)
        former->room->leave();
    const auto replaced = std::exchange(m_admission, admission);
    m_end = next->ended.subscribe([this, room = next.get()](bool) {
        const auto& active = activeMeeting.value();
        if (active && active->room.get() == room)
            m_activeMeeting.set(std::nullopt);
    });
    m_activeMeeting.set(ActiveMeeting{admission.meeting, next});
    return former ? replaced : std::nullopt;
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
