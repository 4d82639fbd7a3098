#include "await.h"
#include "fakes/fake_calls.h"
#include "feature/calls/domain/caller_names.h"
#include "feature/calls/domain/current_calls.h"
#include "feature/calls/domain/incoming_calls.h"

#include <QTest>

class IncomingCallsTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void initTestCase() { qputenv("PULSE_SERVER", "unix:/nowhere"); }
    // Sounds are played one after the other, so this waits until all rings have failed, too.
    void cleanup() { await(std::make_shared<SoundPlayer>()->playDialingTone()); }

    void onlyItsOwnSignalsEndACall();
    void callsRingOneAfterTheOther();
    void simultaneousGroupCallsCountAsOne();
    void theDialogStaysUntilTheCallIsJoined();
    void decliningCancelsTheJoining();
    void theNextCallReplacesAnEndedOne();
    void aCallWaitsWhileAnEndedOneIsJoined();
    void aDisconnectedCallerRingsAgain();
    void callsFromOwnDevicesDoNotRing();
    void callsThatTheServerDoesNotRepeatAreOver();
    void usersWhoCallEachOtherMeet();
    void conversationsKnowTheirCalls();
    void unknownCallersGetNames();

private:
    struct Ringing : Calls {
        std::shared_ptr<IncomingCalls> incoming
            = std::make_shared<IncomingCalls>(known, service, std::make_shared<SoundPlayer>());

        QString shownId() const
        {
            const auto& call = incoming->shown.value();
            return call ? call->meeting.meetingId : QString();
        }
    };
};

void IncomingCallsTest::onlyItsOwnSignalsEndACall()
{
    const Ringing calls;
    calls.ring(u"first"_s, anna);
    calls.ring(u"second"_s, jan);
    QCOMPARE(calls.shownId(), u"first"_s);
    calls.known->apply(CallEndedSignal{u"second"_s});
    calls.known->apply(CallAnsweredSignal{u"second"_s});
    QCOMPARE(calls.shownId(), u"first"_s);
    calls.known->apply(CallAnsweredSignal{u"first"_s}); // answered on the user's phone
    QCOMPARE(calls.shownId(), QString());

    calls.ring(u"third"_s, jan);
    calls.known->apply(CallEndedSignal{u"third"_s});
    QCOMPARE(calls.shownId(), QString());
}

// When the dialog of a call closes, the next call rings, whatever closed the dialog.
void IncomingCallsTest::callsRingOneAfterTheOther()
{
    const Ringing calls;
    const auto ringAll = [&] {
        calls.ring(u"first"_s, anna);
        calls.ring(u"taken"_s, {u"4"_s, InterlocutorType::user});
        calls.ring(u"next"_s, jan);
        calls.ring(u"last"_s, {u"ab"_s, InterlocutorType::conference});
        calls.known->apply(CallAnsweredSignal{u"taken"_s}); // answered on the user's phone
        QCOMPARE(calls.shownId(), u"first"_s);
    };
    const auto end = [&](const QString& id) { calls.known->apply(CallEndedSignal{id}); };
    const auto join = [&](const ApiResult<MeetingTokenDto>& result) {
        std::ignore = calls.incoming->join();
        calls.services->reply(result);
    };
    const std::vector<std::function<void()>> closingActions{
        [&] { end(u"first"_s); },
        [&] { calls.incoming->decline(); },
        [&] { calls.incoming->close(); },
        [&] { calls.known->apply(CallAnsweredSignal{u"first"_s}); },
        [&] { join(HttpStatusFailure(404)); },
        [&] { join(MeetingTokenDto{tokenFor(u"first"_s)}); },
        [&] {
            join(HttpStatusFailure(503));
            QCOMPARE(calls.shownId(), u"first"_s); // the user can try again
            calls.incoming->close();
        },
    };
    for (const auto& close : closingActions) {
        ringAll();
        close();
        QCOMPARE(calls.shownId(), u"next"_s);
        calls.incoming->decline();
        QCOMPARE(calls.shownId(), u"last"_s);
        calls.incoming->decline();
        QCOMPARE(calls.shownId(), QString());
        for (const QString& id : {u"first"_s, u"taken"_s, u"next"_s, u"last"_s})
            end(id);
        calls.service->leaveMeeting();
    }
    ringAll();
    calls.incoming->closeAll();
    QCOMPARE(calls.shownId(), QString());
}

void IncomingCallsTest::simultaneousGroupCallsCountAsOne()
{
    const Ringing calls;
    const auto ringBoth = [&] {
        for (const QString& id : {u"one"_s, u"two"_s})
            calls.ring(id, {u"ab"_s, InterlocutorType::conference});
        QVERIFY(!calls.shownId().isEmpty());
    };
    ringBoth();
    calls.incoming->decline();
    QCOMPARE(calls.shownId(), QString());
    calls.known->apply(CallEndedSignal{u"one"_s});
    calls.known->apply(CallEndedSignal{u"two"_s});

    ringBoth();
    calls.known->apply(CallAnsweredSignal{u"two"_s}); // answered on the user's phone
    QCOMPARE(calls.shownId(), QString());
    calls.known->apply(CallEndedSignal{u"one"_s});
    calls.known->apply(CallEndedSignal{u"two"_s});

    for (const auto& [over, goesOn] : {std::pair(u"one"_s, u"two"_s), {u"two"_s, u"one"_s}}) {
        ringBoth();
        calls.known->apply(CallEndedSignal{over}); // both callers have joined the other call
        QCOMPARE(calls.shownId(), goesOn);
        QVERIFY(calls.known->find(goesOn));
        calls.known->apply(CallEndedSignal{goesOn});
        QCOMPARE(calls.shownId(), QString());
    }
}

void IncomingCallsTest::theDialogStaysUntilTheCallIsJoined()
{
    const Ringing calls;
    calls.ring(u"call"_s, anna);
    std::ignore = calls.incoming->join();
    calls.known->apply(CallAnsweredSignal{u"call"_s});
    QCOMPARE(calls.shownId(), u"call"_s);
    calls.services->reply(MeetingTokenDto{tokenFor(u"call"_s)});
    QCOMPARE(calls.shownId(), QString());
    QCOMPARE(calls.activeId(), u"call"_s);
}

void IncomingCallsTest::decliningCancelsTheJoining()
{
    const Ringing calls;
    calls.ring(u"call"_s, anna);
    std::ignore = calls.incoming->join();
    calls.incoming->decline();
    calls.services->reply(MeetingTokenDto{tokenFor(u"call"_s)});
    QCOMPARE(calls.activeId(), QString());
    QVERIFY(calls.services->rooms.empty());
}

// The CallEndedSignal of the first call got lost.
void IncomingCallsTest::theNextCallReplacesAnEndedOne()
{
    const Ringing calls;
    calls.ring(u"dead"_s, anna);
    auto join = calls.incoming->join();
    calls.services->reply(HttpStatusFailure(404));
    QVERIFY(join.await_ready() && !join.await_resume());
    QCOMPARE(calls.shownId(), u"dead"_s); // so that the user sees what happened
    calls.ring(u"next"_s, anna);
    QCOMPARE(calls.shownId(), u"next"_s);
    std::ignore = calls.incoming->join();
    calls.services->reply(MeetingTokenDto{tokenFor(u"next"_s)});
    QCOMPARE(calls.activeId(), u"next"_s);
}

void IncomingCallsTest::aCallWaitsWhileAnEndedOneIsJoined()
{
    const Ringing calls;
    for (const bool isKnownToHaveEnded : {false, true}) {
        calls.ring(u"dead"_s, anna);
        std::ignore = calls.incoming->join();
        calls.ring(u"next"_s, jan);
        if (isKnownToHaveEnded)
            calls.known->apply(CallEndedSignal{u"dead"_s});
        QCOMPARE(calls.shownId(), u"dead"_s);
        calls.services->reply(HttpStatusFailure(404));
        QCOMPARE(calls.shownId(), u"next"_s);
        calls.known->apply(CallEndedSignal{u"next"_s});
    }
    calls.ring(u"dead"_s, anna);
    std::ignore = calls.incoming->join();
    calls.services->reply(HttpStatusFailure(404));
    QCOMPARE(calls.shownId(), u"dead"_s);
    calls.ring(u"later"_s, jan);
    QCOMPARE(calls.shownId(), u"later"_s);
}

void IncomingCallsTest::aDisconnectedCallerRingsAgain()
{
    const Ringing calls;
    std::ignore = calls.service->startMeeting(anna);
    calls.services->reply(MeetingTokenDto{tokenFor(u"mine"_s)});
    calls.services->rooms[0]->show({.others = {{.number = anna.id, .isMissing = true}}});
    calls.ring(u"again"_s, anna);
    QCOMPARE(calls.shownId(), u"again"_s);
}

void IncomingCallsTest::callsFromOwnDevicesDoNotRing()
{
    const Ringing calls;
    calls.known->apply(CallStartedSignal{{u"mine"_s, anna, QDateTime::currentDateTime()}});
    calls.known->apply(CallAnsweredSignal{u"mine"_s});
    calls.clock->advance(std::chrono::seconds(1));
    QCOMPARE(calls.shownId(), QString());
    QVERIFY(calls.known->find(u"mine"_s));
}

void IncomingCallsTest::callsThatTheServerDoesNotRepeatAreOver()
{
    const Ringing calls;
    calls.ring(u"over"_s, anna);
    calls.ring(u"goes on"_s, jan);
    calls.known->beginComparison();
    calls.known->beginComparison(); // after another lost connection
    calls.ring(u"goes on"_s, jan);
    QVERIFY(calls.known->find(u"over"_s));
    calls.known->endComparison();
    QVERIFY(!calls.known->find(u"over"_s));
    QCOMPARE(calls.shownId(), u"goes on"_s);
}

void IncomingCallsTest::usersWhoCallEachOtherMeet()
{
    const Ringing calls;
    std::ignore = calls.service->startMeeting(anna);
    calls.ring(u"hers"_s, anna);
    calls.services->reply(MeetingTokenDto{tokenFor(u"mine"_s)});
    QCOMPARE(calls.activeId(), u"mine"_s);
    QCOMPARE(calls.shownId(), u"hers"_s);
    std::ignore = calls.incoming->join();
    calls.services->reply(MeetingTokenDto{tokenFor(u"hers"_s)});
    QCOMPARE(calls.activeId(), u"hers"_s);
    QVERIFY(calls.services->rooms[0]->isLeft);

    calls.services->rooms[1]->enter(anna.id);
    calls.clock->advance(std::chrono::seconds(10));
    calls.ring(u"odd"_s, anna);
    QCOMPARE(calls.shownId(), QString()); // Anna is already in the call
}

void IncomingCallsTest::conversationsKnowTheirCalls()
{
    const Calls calls;
    const CurrentCalls current(calls.known, calls.service);
    calls.ring(u"hers"_s, anna);
    QCOMPARE(current.with(anna), ConversationCall::callAvailable);
    std::ignore = calls.service->startMeeting(jan);
    calls.services->reply(MeetingTokenDto{tokenFor(u"mine"_s)});
    QCOMPARE(current.with(jan), ConversationCall::inThisCall);
    calls.services->rooms[0]->enter(jan.id);
    calls.known->apply(CallEndedSignal{u"mine"_s}); // before the room has closed
    QCOMPARE(current.with(jan), ConversationCall::inThisCall);
    calls.service->leaveMeeting();
    QCOMPARE(current.with(jan), ConversationCall::noCall);
    QCOMPARE(current.with(anna), ConversationCall::callAvailable);
}

void IncomingCallsTest::unknownCallersGetNames()
{
    struct Names : StrangerNames {
        Task<> add(std::vector<qint64> numbers) override
        {
            wanted = std::move(numbers);
            co_return;
        }
        std::vector<qint64> wanted;
    };
    const Calls calls;
    const auto contacts = std::make_shared<ContactDirectory>();
    const auto names = std::make_shared<Names>();
    const CallerNames callers(calls.known, contacts, names);
    calls.ring(u"call"_s, anna);
    QVERIFY(names->wanted.empty()); // Anna may be a contact
    contacts->setBook(std::make_shared<const ContactBook>(ContactList(), std::vector<Contact>()));
    QCOMPARE(names->wanted, std::vector<qint64>{2});

    names->wanted.clear();
    const Contact former{.kind = ContactKind::temporary,
        .attributes = {{.kind = ContactAttributeKind::qvNumber, .value = anna.id}},
        .isFormer = true};
    contacts->setBook(std::make_shared<const ContactBook>(ContactList(), std::vector{former}));
    QCOMPARE(names->wanted, std::vector<qint64>{2});
}

QTEST_GUILESS_MAIN(IncomingCallsTest)

#include "incoming_calls_test.moc"
