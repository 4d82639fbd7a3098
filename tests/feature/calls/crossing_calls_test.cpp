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

// A call as the service knows it.
struct ServedCall {
    std::vector<std::pair<const Person*, std::shared_ptr<DistantRoom>>> guests;
    bool isOver = false;
};

// Two people, and the service between them.
struct Town {
    void later(Time delay, std::function<void()> action)
    {
        m_timers.push_back(clock->after(delay, std::move(action)));
    }
    void tellWhoIsIn(const QString& id);
    void leave(const QString& id, const std::shared_ptr<DistantRoom>& room);

    std::shared_ptr<FakeClock> clock = std::make_shared<FakeClock>();
    std::array<std::shared_ptr<Person>, 2> people;
    std::map<QString, ServedCall> calls;

private:
    std::vector<Subscription> m_timers;
};

struct Person : MeetingApiClient, CallRooms {
    Person(Town& town, Interlocutor self, Interlocutor other, QString own, Time line, Time entrance)
        : town(town)
        , self(std::move(self))
        , other(std::move(other))
        , own(std::move(own))
        , line(line)
        , entrance(entrance)
    {
    }

    void signIn(const std::shared_ptr<Person>& person)
    {
        service = std::make_shared<MeetingService>(known, person, person, town.clock);
    }

    Task<ApiResult<MeetingTokenDto>> startConferenceMeetingRequest(QString) override
    {
        co_return HttpStatusFailure(404);
    }
    Task<ApiResult<MeetingTokenDto>> startPersonalMeetingRequest(QString) override
    {
        co_await waitFor(town.clock, line);
        town.calls[own] = {};
        const auto& callee = town.people[town.people[0].get() == this ? 1 : 0];
        town.later(callee->line, [this, callee] {
            callee->known->apply(CallStartedSignal{{own, self, town.clock->now()}});
        });
        co_await waitFor(town.clock, line);
        co_return MeetingTokenDto{tokenFor(own)};
    }
    Task<ApiResult<MeetingTokenDto>> joinMeetingRequest(
        QString id, WhenOffline /*whenOffline*/) override
    {
        co_await waitFor(town.clock, line);
        const bool isOver = town.calls[id].isOver;
        co_await waitFor(town.clock, line);
        if (isOver)
            co_return HttpStatusFailure(404);
        co_return MeetingTokenDto{tokenFor(id)};
    }
    Task<ApiResult<std::shared_ptr<CallRoom>>> join(QString token, TokenSource) override
    {
        const QString id = meetingIdFromToken(token);
        const auto room = std::make_shared<DistantRoom>();
        room->onLeft = [this, id, left = std::weak_ptr(room)] {
            town.later(line, [this, id, room = left.lock()] { town.leave(id, room); });
        };
        co_await waitFor(town.clock, entrance + line);
        town.calls[id].guests.emplace_back(this, room);
        town.tellWhoIsIn(id);
        co_await waitFor(town.clock, line);
        co_return std::shared_ptr<CallRoom>(room);
    }

    Town& town;
    Interlocutor self;
    Interlocutor other;
    QString own; // the call that they begin
    Time line; // how long everything takes to the service or back
    Time entrance; // how long their program needs for a room
    std::shared_ptr<KnownMeetings> known = std::make_shared<KnownMeetings>(town.clock);
    std::shared_ptr<MeetingService> service;
};

void Town::tellWhoIsIn(const QString& id)
{
    for (const auto& [guest, room] : calls[id].guests) {
        CallPeople present;
        for (const auto& [person, theirs] : calls[id].guests) {
            if (person != guest)
                present.others.push_back({.number = person->self.id});
        }
        later(guest->line, [room, present] { room->show(present); });
    }
}

void Town::leave(const QString& id, const std::shared_ptr<DistantRoom>& room)
{
    ServedCall& call = calls[id];
    std::erase_if(call.guests, [&](const auto& guest) { return guest.second == room; });
    tellWhoIsIn(id);
    if (!call.guests.empty() || std::exchange(call.isOver, true))
        return;
    for (const auto& person : people)
        later(person->line, [person, id] { person->known->apply(CallEndedSignal{id}); });
}

} // namespace

// Two call each other at once, and each may answer the other.
class CrossingCallsTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void nobodyWaitsAlone_data();
    void nobodyWaitsAlone();

private:
    static QString play(Town& town, std::array<Time, 2> answers, Time hangingUp);
};

// What goes wrong.
QString CrossingCallsTest::play(Town& town, std::array<Time, 2> answers, Time hangingUp)
{
    QString fault;
    bool hasAnswered = false;
    const auto activeOf = [&](size_t i) {
        const auto& active = town.people[i]->service->activeMeeting.value();
        return active ? active->meeting.meetingId : QString();
    };
    std::vector<Subscription> changes;
    for (size_t i = 0; i < answers.size(); ++i) {
        Person& person = *town.people[i];
        person.signIn(town.people[i]);
        changes.push_back(person.service->activeMeeting.subscribe(
            [&, hasCall = false](const std::optional<ActiveMeeting>& active) mutable {
                if (std::exchange(hasCall, active.has_value()) && active
                    && active->meeting.isOutgoing
                    && !active->room->people.value().isSomebodyThere())
                    fault += u"back into an empty room; "_s;
            }));
        std::ignore = person.service->startMeeting(person.other);
        if (answers[i] == never)
            continue;
        town.later(answers[i], [&] {
            const auto& active = person.service->activeMeeting.value();
            if (!person.known->newestFrom(person.other)
                || (active && active->room->people.value().isSomebodyThere()))
                return;
            hasAnswered = true;
            std::ignore = person.service->joinMeeting(person.other);
        });
    }
    if (hangingUp != never)
        town.later(hangingUp, [&] { town.people[1]->service->leaveMeeting(); });
    town.clock->advance(std::chrono::seconds(30));

    if (hangingUp == never && hasAnswered && (activeOf(0) != activeOf(1) || activeOf(0).isEmpty()))
        fault += u"apart; "_s;
    if (hangingUp != never && !activeOf(0).isEmpty()
        && (town.calls[activeOf(0)].isOver || activeOf(0) == town.people[1]->own))
        fault += u"left alone; "_s;
    for (const auto& person : town.people)
        person->service.reset(); // it holds the person
    return fault;
}

void CrossingCallsTest::nobodyWaitsAlone_data()
{
    QTest::addColumn<Time>("line");
    QTest::addColumn<Time>("otherLine");
    QTest::addColumn<Time>("entrance");
    for (const Time line : {Time(5), Time(400)}) {
        for (const Time otherLine : {Time(5), Time(400)}) {
            for (const Time entrance : {Time(50), Time(700)}) {
                QTest::addRow("%d and %d ms, %d ms", int(line.count()), int(otherLine.count()),
                    int(entrance.count()))
                    << line << otherLine << entrance;
            }
        }
    }
}

void CrossingCallsTest::nobodyWaitsAlone()
{
    QFETCH(const Time, line);
    QFETCH(const Time, otherLine);
    QFETCH(const Time, entrance);
    const std::array answers{never, Time(250), Time(900), Time(1700), Time(4000)};
    for (const Time hangingUp : {never, Time(1000), Time(2000), Time(5000)}) {
        for (const Time answer : answers) {
            for (const Time otherAnswer : answers) {
                if (hangingUp != never && otherAnswer > hangingUp)
                    continue;
                Town town;
                town.people = {
                    std::make_shared<Person>(town, anna, jan, u"a"_s, line, Time(50)),
                    std::make_shared<Person>(town, jan, anna, u"b"_s, otherLine, entrance),
                };
                const QString fault = play(town, {answer, otherAnswer}, hangingUp);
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
