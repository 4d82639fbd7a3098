#include "fakes/fake_calls.h"

#include <QTest>

#include <array>

using Time = std::chrono::milliseconds;

static constexpr Time never(-1);

namespace {

struct Person;

class DistantRoom : public FakeRoom {
public:
    void leave() override
    {
        if (!std::exchange(isLeft, true))
            onLeft();
    }
    std::function<void()> onLeft;
};

// The service's data about a call.
struct ServedCall {
    std::vector<std::pair<const Person*, std::shared_ptr<DistantRoom>>> guests;
    bool isOver = false;
};

// Two users and the service that connects their calls.
struct Simulation {
    void later(Time delay, std::function<void()> action)
    {
        m_timers.push_back(clock->after(delay, std::move(action)));
    }
    void sendParticipants(const QString& id);
    void leave(const QString& id, const std::shared_ptr<DistantRoom>& room);

    std::shared_ptr<FakeClock> clock = std::make_shared<FakeClock>();
    std::array<std::shared_ptr<Person>, 2> people;
    std::map<QString, ServedCall> calls;

private:
    std::vector<Subscription> m_timers;
};

struct Person : MeetingApiClient, CallRooms {
    Person(Simulation& simulation, Interlocutor self, Interlocutor other, QString ownId,
        Time latency, Time joinTime)
        : simulation(simulation)
        , self(std::move(self))
        , other(std::move(other))
        , ownId(std::move(ownId))
        , latency(latency)
        , joinTime(joinTime)
    {
    }

    void signIn(const std::shared_ptr<Person>& person)
    {
        service = std::make_shared<MeetingService>(known, person, person, simulation.clock);
    }

    Task<ApiResult<MeetingTokenDto>> startConferenceMeetingRequest(QString) override
    {
        co_return HttpStatusFailure(404);
    }
    Task<ApiResult<MeetingTokenDto>> startPersonalMeetingRequest(QString) override
    {
        co_await waitFor(simulation.clock, latency);
        simulation.calls[ownId] = {};
        const auto& callee = simulation.people[simulation.people[0].get() == this ? 1 : 0];
        simulation.later(callee->latency, [this, callee] {
            callee->known->apply(CallStartedSignal{{ownId, self, simulation.clock->now()}});
        });
        co_await waitFor(simulation.clock, latency);
        co_return MeetingTokenDto{tokenFor(ownId)};
    }
    Task<ApiResult<MeetingTokenDto>> joinMeetingRequest(
        QString id, WhenOffline /*whenOffline*/) override
    {
        co_await waitFor(simulation.clock, latency);
        const bool isOver = simulation.calls[id].isOver;
        co_await waitFor(simulation.clock, latency);
        if (isOver)
            co_return HttpStatusFailure(404);
        co_return MeetingTokenDto{tokenFor(id)};
    }
    Task<ApiResult<std::shared_ptr<CallRoom>>> join(QString token, TokenSource) override
    {
        const QString id = meetingIdFromToken(token);
        const auto room = std::make_shared<DistantRoom>();
        room->onLeft = [this, id, left = std::weak_ptr(room)] {
            simulation.later(
                latency, [this, id, room = left.lock()] { simulation.leave(id, room); });
        };
        co_await waitFor(simulation.clock, joinTime + latency);
        simulation.calls[id].guests.emplace_back(this, room);
        simulation.sendParticipants(id);
        co_await waitFor(simulation.clock, latency);
        co_return std::shared_ptr<CallRoom>(room);
    }

    Simulation& simulation;
    Interlocutor self;
    Interlocutor other;
    QString ownId; // ID of the call that this user starts
    Time latency; // time for a message to or from the service
    Time joinTime; // time that the user's program needs to join a room
    std::shared_ptr<KnownMeetings> known = std::make_shared<KnownMeetings>(simulation.clock);
    std::shared_ptr<MeetingService> service;
};

void Simulation::sendParticipants(const QString& id)
{
    for (const auto& [guest, room] : calls[id].guests) {
        CallPeople present;
        for (const auto& [person, theirs] : calls[id].guests) {
            if (person != guest)
                present.others.push_back({.number = person->self.id});
        }
        later(guest->latency, [room, present] { room->show(present); });
    }
}

void Simulation::leave(const QString& id, const std::shared_ptr<DistantRoom>& room)
{
    ServedCall& call = calls[id];
    std::erase_if(call.guests, [&](const auto& guest) { return guest.second == room; });
    sendParticipants(id);
    if (!call.guests.empty() || std::exchange(call.isOver, true))
        return;
    for (const auto& person : people)
        later(person->latency, [person, id] { person->known->apply(CallEndedSignal{id}); });
}

} // namespace

// Two users call each other at the same time, and each may answer the other's call.
class CrossingCallsTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void bothUsersMeet_data();
    void bothUsersMeet();

private:
    static QString play(Simulation& simulation, std::array<Time, 2> answers, Time hangingUp);
};

// Returns a description of the error, or an empty string if there is none.
QString CrossingCallsTest::play(Simulation& simulation, std::array<Time, 2> answers, Time hangingUp)
{
    QString fault;
    bool hasAnswered = false;
    const auto activeOf = [&](size_t i) {
        const auto& active = simulation.people[i]->service->activeMeeting.value();
        return active ? active->meeting.meetingId : QString();
    };
    std::vector<Subscription> changes;
    for (size_t i = 0; i < answers.size(); ++i) {
        Person& person = *simulation.people[i];
        person.signIn(simulation.people[i]);
        changes.push_back(person.service->activeMeeting.subscribe(
            [&, hasCall = false](const std::optional<ActiveMeeting>& active) mutable {
                if (std::exchange(hasCall, active.has_value()) && active
                    && active->meeting.isOutgoing
                    && !active->room->people.value().hasConnectedOthers())
                    fault += u"back into an empty room; "_s;
            }));
        std::ignore = person.service->startMeeting(person.other);
        if (answers[i] == never)
            continue;
        simulation.later(answers[i], [&] {
            const auto& active = person.service->activeMeeting.value();
            if (!person.known->newestFrom(person.other)
                || (active && active->room->people.value().hasConnectedOthers()))
                return;
            hasAnswered = true;
            std::ignore = person.service->joinMeeting(person.other);
        });
    }
    if (hangingUp != never)
        simulation.later(hangingUp, [&] { simulation.people[1]->service->leaveMeeting(); });
    simulation.clock->advance(std::chrono::seconds(30));

    if (hangingUp == never && hasAnswered && (activeOf(0) != activeOf(1) || activeOf(0).isEmpty()))
        fault += u"apart; "_s;
    if (hangingUp != never && !activeOf(0).isEmpty()
        && (simulation.calls[activeOf(0)].isOver || activeOf(0) == simulation.people[1]->ownId))
        fault += u"left alone; "_s;
    for (const auto& person : simulation.people)
        person->service.reset(); // it refers to the person
    return fault;
}

void CrossingCallsTest::bothUsersMeet_data()
{
    QTest::addColumn<Time>("latency");
    QTest::addColumn<Time>("otherLatency");
    QTest::addColumn<Time>("joinTime");
    for (const Time latency : {Time(5), Time(400)}) {
        for (const Time otherLatency : {Time(5), Time(400)}) {
            for (const Time joinTime : {Time(50), Time(700)}) {
                QTest::addRow("%d and %d ms, %d ms", int(latency.count()),
                    int(otherLatency.count()), int(joinTime.count()))
                    << latency << otherLatency << joinTime;
            }
        }
    }
}

void CrossingCallsTest::bothUsersMeet()
{
    QFETCH(const Time, latency);
    QFETCH(const Time, otherLatency);
    QFETCH(const Time, joinTime);
    const std::array answers{never, Time(250), Time(900), Time(1700), Time(4000)};
    for (const Time hangingUp : {never, Time(1000), Time(2000), Time(5000)}) {
        for (const Time answer : answers) {
            for (const Time otherAnswer : answers) {
                if (hangingUp != never && otherAnswer > hangingUp)
                    continue;
                Simulation simulation;
                simulation.people = {
                    std::make_shared<Person>(simulation, anna, jan, u"a"_s, latency, Time(50)),
                    std::make_shared<Person>(simulation, jan, anna, u"b"_s, otherLatency, joinTime),
                };
                const QString fault = play(simulation, {answer, otherAnswer}, hangingUp);
                QVERIFY2(fault.isEmpty(),
                    qPrintable(
                        u"answers after %1 and %2 ms, hangs up after %3: %4"_s.arg(answer.count())
                            .arg(otherAnswer.count())
                            .arg(hangingUp.count())
                            .arg(fault)));
            }
        }
    }
}

QTEST_GUILESS_MAIN(CrossingCallsTest)

#include "crossing_calls_test.moc"
