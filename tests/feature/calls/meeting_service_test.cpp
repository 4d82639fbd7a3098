#include "fakes/fake_calls.h"

#include <QTest>

using namespace Qt::StringLiterals;

class MeetingServiceTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void readsSignals_data();
    void readsSignals();
    void theEndOfACallRemovesOlderOnesFromTheSamePerson();
    void aCallContinuesUntilTheNextOneIsJoined();
    void onlyOneCallStartsAtATime();
    void anEndedCallIsForgotten();
    void theRoomOfACancelledCallIsLeft();
    void aCancelledCallReportsNoFailure();
    void aCallEndsIfTheCallerHasHungUp();
    void aPersonalCallEndsWithoutTheOtherUser();
    void aRoomEndsOnlyItsOwnCall();
};

void MeetingServiceTest::readsSignals_data()
{
    QTest::addColumn<QString>("name");
    QTest::addColumn<QString>("data");
    QTest::addColumn<QString>("interlocutor");

    const auto start = u"startCall"_s;
    QTest::newRow("a person")
        << start
        << u"{\"meetingId\":\"a\",\"qvNumber\":12,\"startedAt\":\"2026-01-02T03:04:05.678Z\"}"_s
        << u"12"_s;
    QTest::newRow("a group")
        << start
        << u"{\"meetingId\":\"a\",\"conferenceId\":\"00AB\",\"startedAt\":\"2026-01-02T03:04:05Z\"}"_s
        << u"ab"_s;
    QTest::newRow("a number as text")
        << start
        << u"{\"meetingId\":\"a\",\"qvNumber\":\"12\",\"startedAt\":\"2026-01-02T03:04:05Z\"}"_s
        << QString();
    QTest::newRow("no time") << start
                             << u"{\"meetingId\":\"a\",\"qvNumber\":12,\"startedAt\":\"soon\"}"_s
                             << QString();
    QTest::newRow("no object") << start << u"[]"_s << QString();
    QTest::newRow("another event") << u"new"_s << u"{\"meetingId\":\"a\"}"_s << QString();
}

void MeetingServiceTest::readsSignals()
{
    QFETCH(const QString, name);
    QFETCH(const QString, data);
    QFETCH(const QString, interlocutor);
    const auto signal = callSignalFromEvent({.data = data, .genericType = name});
    QCOMPARE(signal.has_value(), !interlocutor.isEmpty());
    if (signal)
        QCOMPARE(std::get<CallStartedSignal>(*signal).meeting.interlocutor.id, interlocutor);
}

void MeetingServiceTest::theEndOfACallRemovesOlderOnesFromTheSamePerson()
{
    const Calls calls;
    for (const auto& [id, caller] : {std::pair(u"old"_s, anna), {u"other"_s, jan}, {u"now"_s, anna},
             {u"newer"_s, anna}, {u"now"_s, anna}})
        calls.ring(id, caller);
    QCOMPARE(calls.known->all.value().size(), 4);
    calls.known->apply(CallEndedSignal{u"now"_s});
    QCOMPARE(calls.known->all.value().size(), 2);
    QVERIFY(calls.known->find(u"other"_s) && calls.known->find(u"newer"_s));
}

void MeetingServiceTest::aCallContinuesUntilTheNextOneIsJoined()
{
    Calls calls;
    auto first = calls.service->startMeeting(anna);
    calls.services->reply(MeetingTokenDto{tokenFor(u"first"_s)});
    QVERIFY(first.await_ready() && first.await_resume());
    QCOMPARE(calls.activeId(), u"first"_s);

    auto refused = calls.service->startMeeting(jan);
    calls.services->reply(HttpStatusFailure(500));
    QVERIFY(refused.await_ready() && !refused.await_resume());
    QCOMPARE(calls.activeId(), u"first"_s);
    QVERIFY(!calls.services->rooms[0]->isLeft);

    std::ignore = calls.service->startMeeting(jan);
    calls.services->reply(MeetingTokenDto{tokenFor(u"second"_s)});
    QCOMPARE(calls.activeId(), u"second"_s);
    QVERIFY(calls.services->rooms[0]->isLeft);
}

void MeetingServiceTest::onlyOneCallStartsAtATime()
{
    Calls calls;
    std::ignore = calls.service->startMeeting(anna);
    std::ignore = calls.service->startMeeting(anna); // a second click
    std::ignore = calls.service->startMeeting(jan);
    QCOMPARE(calls.services->requests, QStringList{u"start 2"_s});
    calls.services->reply(MeetingTokenDto{tokenFor(u"first"_s)});
    QCOMPARE(calls.services->requests, QStringList({u"start 2"_s, u"start 3"_s}));
    calls.services->reply(MeetingTokenDto{tokenFor(u"second"_s)});
    QCOMPARE(calls.activeId(), u"second"_s);
    QCOMPARE(calls.services->rooms.size(), 2U);
}

void MeetingServiceTest::anEndedCallIsForgotten()
{
    Calls calls;
    calls.ring(u"dead"_s, anna);
    auto join = calls.service->joinMeeting(anna);
    calls.services->reply(HttpStatusFailure(503));
    QVERIFY(join.await_ready() && !join.await_resume());
    QVERIFY(calls.known->find(u"dead"_s)); // the service may have a temporary problem

    std::ignore = calls.service->startMeeting(anna);
    calls.services->reply(HttpStatusFailure(404));
    calls.services->reply(MeetingTokenDto{tokenFor(u"new"_s)});
    QCOMPARE(calls.services->requests, QStringList({u"join dead"_s, u"join dead"_s, u"start 2"_s}));
    QCOMPARE(calls.activeId(), u"new"_s);
    QVERIFY(!calls.known->find(u"dead"_s));
}

void MeetingServiceTest::theRoomOfACancelledCallIsLeft()
{
    Calls calls;
    auto start = calls.service->startMeeting(anna);
    calls.service->leaveMeeting();
    calls.services->reply(MeetingTokenDto{tokenFor(u"unwanted"_s)});
    QVERIFY(start.await_ready() && !start.await_resume());
    QVERIFY(!calls.service->activeMeeting.value());
    // The room was joined and left, so that the call also ends for the called user.
    QCOMPARE(calls.services->rooms.size(), 1U);
    QVERIFY(calls.services->rooms[0]->isLeft);
}

void MeetingServiceTest::aCancelledCallReportsNoFailure()
{
    const Calls calls;
    auto start = calls.service->startMeeting(anna);
    calls.service->cancelStarting();
    calls.services->reply(HttpStatusFailure(500));
    QVERIFY(start.await_ready());
    QVERIFY(start.await_resume().error().as<MeetingCancelled>());
}

void MeetingServiceTest::aCallEndsIfTheCallerHasHungUp()
{
    const Calls calls;
    for (const bool isKnownInTime : {true, false}) {
        calls.ring(u"call"_s, anna);
        auto join = calls.service->joinMeeting(anna);
        if (isKnownInTime)
            calls.known->apply(CallEndedSignal{u"call"_s});
        calls.services->reply(MeetingTokenDto{tokenFor(u"call"_s)});
        QCOMPARE(join.await_resume().has_value(), !isKnownInTime);
        calls.known->apply(CallEndedSignal{u"call"_s});
        QCOMPARE(calls.activeId(), QString());
        QVERIFY(calls.services->rooms.back()->isLeft);
    }

    calls.ring(u"call"_s, anna);
    calls.services->present = anna.id;
    std::ignore = calls.service->joinMeeting(anna);
    calls.services->reply(MeetingTokenDto{tokenFor(u"call"_s)});
    calls.known->apply(CallEndedSignal{u"call"_s}); // arrives before the room changes
    QCOMPARE(calls.activeId(), u"call"_s);
    calls.services->rooms.back()->show({});
    QCOMPARE(calls.activeId(), QString());
}

void MeetingServiceTest::aPersonalCallEndsWithoutTheOtherUser()
{
    const Calls calls;
    const Interlocutor group{u"ab"_s, InterlocutorType::conference};
    for (const auto& [whom, last] : {std::pair(anna, QString()), {group, u"call"_s}}) {
        std::ignore = calls.service->startMeeting(whom);
        calls.services->reply(MeetingTokenDto{tokenFor(u"call"_s)});
        calls.clock->advance(std::chrono::minutes(5)); // the call isn't answered
        // Anna joins, loses the connection and returns within a minute.
        for (int i = 0; i < 2; ++i) {
            QCOMPARE(calls.activeId(), u"call"_s);
            calls.services->rooms.back()->enter(anna.id);
            calls.clock->advance(std::chrono::minutes(5));
            calls.services->rooms.back()->show({});
            calls.clock->advance(std::chrono::seconds(59));
        }
        QCOMPARE(calls.activeId(), u"call"_s);
        calls.clock->advance(std::chrono::seconds(1));
        QCOMPARE(calls.activeId(), last);
    }

    // If the other user has hung up, the call ends after ten seconds instead of a minute.
    std::ignore = calls.service->startMeeting(jan);
    calls.services->reply(MeetingTokenDto{tokenFor(u"another"_s)});
    calls.services->rooms.back()->enter(jan.id);
    calls.services->rooms.back()->show({.hasLastLeaverHungUp = true});
    calls.clock->advance(std::chrono::seconds(9));
    QCOMPARE(calls.activeId(), u"another"_s);
    calls.clock->advance(std::chrono::seconds(1));
    QCOMPARE(calls.activeId(), QString());
}

void MeetingServiceTest::aRoomEndsOnlyItsOwnCall()
{
    Calls calls;
    for (const auto& [whom, id] : {std::pair(anna, u"first"_s), {jan, u"second"_s}}) {
        std::ignore = calls.service->startMeeting(whom);
        calls.services->reply(MeetingTokenDto{tokenFor(id)});
    }
    calls.services->rooms[0]->end();
    QCOMPARE(calls.activeId(), u"second"_s);
    calls.services->rooms[1]->end();
    QVERIFY(!calls.service->activeMeeting.value());
}

QTEST_GUILESS_MAIN(MeetingServiceTest)

#include "meeting_service_test.moc"
