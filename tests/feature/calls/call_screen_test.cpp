#include "core/messaging/server_clock.h"
#include "fakes/active_call.h"
#include "fakes/fake_qv_client.h"
#include "feature/calls/presentation/call_timer_cubit.h"
#include "feature/calls/presentation/ongoing_call_cubits.h"
#include "feature/calls/presentation/screen/meeting_screen_cubit.h"
#include "feature/calls/presentation/screen/shared_screens_cubits.h"

#include <QTest>

using namespace Qt::StringLiterals;

namespace {

CallParticipant person(int number)
{
    return {.sid = u"sid%1"_s.arg(number, 3, 10, '0'_L1),
        .number = QString::number(number),
        .name = u"Person %1"_s.arg(number),
        .joinedAt = QDateTime::fromSecsSinceEpoch(1000 + number)};
}

void share(CallParticipant& sharer, const QString& track)
{
    sharer.tracks = {{track, CallSource::screen}};
}

// The user has the number 1.
CallPeople roomWith(int others)
{
    CallPeople room{.self = person(1)};
    for (int number = 2; number < others + 2; ++number)
        room.others.push_back(person(number));
    return room;
}

template <class Cubit>
QString shownBy(const Cubit& cubit)
{
    QStringList numbers;
    for (int row = 0; row < cubit->rowCount(); ++row) {
        numbers.append(cubit->data(cubit->index(row, 0), ParticipantTracksModel::ItemRole)
                .template value<ParticipantTrack>()
                .number);
    }
    return numbers.join(u' ');
}

} // namespace

class CallScreenTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void pagesAndShapes_data()
    {
        QTest::addColumn<int>("people");
        QTest::addColumn<int>("pages");
        QTest::addColumn<int>("pagesBesideScreen");
        QTest::addColumn<GridShape>("shape"); // of a page with `people` tiles

        QTest::newRow("nobody") << 0 << 1 << 1 << GridShape{1, 1};
        QTest::newRow("alone") << 1 << 1 << 1 << GridShape{1, 1};
        QTest::newRow("two") << 2 << 1 << 1 << GridShape{2, 1, 1.6};
        QTest::newRow("three") << 3 << 1 << 1 << GridShape{2, 2};
        QTest::newRow("four") << 4 << 1 << 1 << GridShape{2, 2};
        QTest::newRow("five") << 5 << 1 << 2 << GridShape{3, 2};
        QTest::newRow("seven") << 7 << 1 << 2 << GridShape{3, 3};
        QTest::newRow("ten") << 10 << 1 << 2 << GridShape{4, 3};
        QTest::newRow("a full page") << 16 << 1 << 2 << GridShape{4, 4};
        QTest::newRow("one more") << 17 << 2 << 2 << GridShape{5, 4};
        QTest::newRow("21") << 21 << 2 << 3 << GridShape{5, 5};
        QTest::newRow("33") << 33 << 3 << 3 << GridShape{6, 6};
    }

    void pagesAndShapes()
    {
        QFETCH(int, people);
        QTEST(pageCount(people, false), "pages");
        QTEST(pageCount(people, true), "pagesBesideScreen");
        QTEST(computeConferenceGrid(people), "shape");
    }

    void speakersComeFirst()
    {
        CallPeople room = roomWith(7);
        const auto at = [&](int number) -> CallParticipant& { return room.others[number - 2]; };
        at(3).tracks = {{u"c"_s, CallSource::camera, true}};
        at(4).lastSpokeAt = QDateTime::fromSecsSinceEpoch(2000);
        at(5).loudness = 1;
        at(6).loudness = 2;
        at(7).lastSpokeAt = QDateTime::fromSecsSinceEpoch(3000);
        at(8).joinedAt = at(2).joinedAt;
        room.self.loudness = 0;
        QStringList order;
        for (const auto* participant : orderRoomParticipants(room).people)
            order.append(participant->number);
        QCOMPARE(order.join(u' '), u"1 6 5 7 4 3 2 8"_s);
    }

    void tilesKeepTheirPlaces()
    {
        const ActiveCall call;
        CallPeople room = roomWith(21);
        call.room().show(room);
        MeetingScreenCubit screen;
        QCOMPARE(screen.state().pageCount, 2);
        screen.previousPage();
        QCOMPARE(shownBy(screen.tiles()), u"1 2 3 4 5 6 7 8 9 10 11 12 13 14 15 16"_s);
        screen.nextPage();
        screen.nextPage();
        QCOMPARE(shownBy(screen.tiles()), u"17 18 19 20 21 22"_s);
        QCOMPARE(screen.state().shape, (GridShape{3, 2}));

        screen.previousPage();
        room.others[9].loudness = 5; // number 11
        room.others[18].loudness = 1; // number 20, which was on the other page
        std::erase(room.others, room.others[2]);
        call.room().show(room);
        QCOMPARE(shownBy(screen.tiles()), u"1 2 3 5 6 7 8 9 10 11 12 13 14 15 16 20"_s);

        share(room.others[0], u"s"_s);
        call.room().show(room);
        QCOMPARE(screen.state().pageCount, 3);
        QCOMPARE(screen.tiles()->rowCount(), 4);
        QVERIFY(screen.state().showsScreen());

        screen.nextPage();
        screen.nextPage();
        QVERIFY(!screen.state().showsScreen());
        call.room().show(roomWith(1));
        QCOMPARE(screen.state().page, 1);
        QCOMPARE(shownBy(screen.tiles()), u"1 2"_s);
    }

    void aPinFollowsThePerson()
    {
        const ActiveCall call;
        CallPeople room = roomWith(3);
        room.others[1].tracks = {{u"c"_s, CallSource::camera}};
        call.room().show(room);
        MeetingScreenCubit screen;
        screen.pin(personTile(room.others[1], room));
        QCOMPARE(shownBy(screen.tiles()), u"3"_s);

        room.others[1].tracks.clear();
        call.room().show(room);
        room.others[1].sid = u"after a lost connection"_s;
        call.room().show(room);
        QCOMPARE(shownBy(screen.tiles()), u"3"_s);

        room.others.erase(room.others.begin() + 1);
        call.room().show(room);
        QVERIFY(!screen.state().isPinned());
        QCOMPARE(shownBy(screen.tiles()), u"1 2 4"_s);
    }

    void theShownScreenStaysWhenOthersShareToo()
    {
        const ActiveCall call;
        CallPeople room = roomWith(3);
        share(room.others[1], u"a"_s);
        call.room().show(room);
        ScreenShareBannerCubit banner;
        QCOMPARE(banner.state().current.videoTrack, u"a"_s);

        share(room.others[0], u"b"_s);
        share(room.others[1], u"a2"_s); // a new connection has a new track
        call.room().show(room);
        QCOMPARE(banner.state().count, 2);
        QCOMPARE(banner.state().current.videoTrack, u"a2"_s);

        ScreenPinCubit choice;
        choice.start(u"3"_s);
        QCOMPARE(shownBy(choice.screens()), u"3 2"_s);
        choice.select(u"2"_s);
        banner.selectSharedScreen(choice.state().selected);
        QCOMPARE(banner.state().current.videoTrack, u"b"_s);

        room.others[0].tracks.clear();
        call.room().show(room);
        QCOMPARE(banner.state().current.videoTrack, u"a2"_s);
        QCOMPARE(choice.state().selected, QString());
        call.service->leaveMeeting();
        QCOMPARE(banner.state().count, 0);
        QVERIFY(choice.state().isOver);
    }

    void theScreenEndsWithItsCall()
    {
        const ActiveCall call;
        MeetingScreenCubit screen;
        const Interlocutor group{u"2"_s, InterlocutorType::conference};
        call.known->apply(CallStartedSignal{{u"theirs"_s, group, call.clock->now()}});
        const GivenRoom* room = &call.room();
        std::ignore = call.service->joinMeeting(group);
        QVERIFY(&call.room() != room);
        QVERIFY(!screen.state().isOver);
        call.start({u"9"_s, InterlocutorType::user});
        QVERIFY(screen.state().isOver);
        call.service->leaveMeeting();
        QVERIFY(MeetingScreenCubit().state().isOver);
    }

    void theSummaryCountsHiddenParticipants()
    {
        const ActiveCall call;
        call.room().show(roomWith(4));
        const auto people = std::make_unique<CallTilesCubit>();
        QCOMPARE(shownBy(people->tiles()), u"1 2 3 4 5"_s);
        QCOMPARE(people->state(), 0);
        call.room().show(roomWith(7));
        QCOMPARE(shownBy(people->tiles()), u"1 2 3 4"_s);
        QCOMPARE(people->state(), 4);
        call.room().end();
        QCOMPARE(shownBy(people->tiles()), u"1 2 3 4"_s);
    }

    void theTimerUsesTheServersClock()
    {
        QCOMPARE(formatCallDuration(360'000), u"100:00:00"_s);

        ActiveCall call;
        const auto client = std::make_shared<FakeQVClient>();
        client->setServerAhead(std::chrono::hours(-5));
        std::chrono::milliseconds setting{0};
        call.helper.registerLazySingleton<ServerClock>([&](ServiceContainer&) {
            return std::make_shared<ServerClock>(call.clock, client, [&] { return setting; });
        });
        CallTimerCubit timer;
        const QDateTime now = call.clock->now().addDuration(client->serverAhead.value());
        timer.startCallClock(now.addSecs(-3725));
        QCOMPARE(timer.state(), u"01:02:05"_s);
        call.clock->advance(std::chrono::seconds(1));
        QCOMPARE(timer.state(), u"01:02:06"_s);
        call.clock->sleep(std::chrono::hours(1));
        call.clock->advance(std::chrono::seconds(1));
        QCOMPARE(timer.state(), u"02:02:07"_s);
        setting = -std::chrono::hours(2);
        call.clock->sleep(setting);
        call.clock->advance(std::chrono::seconds(1));
        QCOMPARE(timer.state(), u"02:02:08"_s);
        timer.startCallClock(now.addDays(1));
        QCOMPARE(timer.state(), u"00:00:00"_s);
    }

    void namesAreShortened_data()
    {
        QTest::addColumn<QString>("name");
        QTest::addColumn<QString>("shown");
        QTest::newRow("two words") << u"Anna Nowak"_s << u"Anna"_s;
        QTest::newRow("one word") << u"Anna"_s << u"Anna"_s;
        QTest::newRow("other letters") << u"Łukasz Nowak"_s << u"Łukasz Nowak"_s;
        QTest::newRow("digits") << u"R2 D2"_s << u"R2 D2"_s;
        QTest::newRow("badge") << u"🏆 Jan Nowak"_s << u"Jan"_s;
    }

    void namesAreShortened()
    {
        QFETCH(QString, name);
        QTEST(shortCallName(name), "shown");
    }
};

QTEST_MAIN(CallScreenTest)
#include "call_screen_test.moc"
