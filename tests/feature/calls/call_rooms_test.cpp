#include "await.h"
#include "fakes/caller_at_backend.h"
#include "fakes/sound_server.h"
#include "feature/calls/infrastructure/call_devices.h"

#include <QTest>
#include <QTimer>

using namespace Qt::StringLiterals;

// Calls in rooms of the local back end. All participants are in this program.
class CallRoomsTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void peopleSeeEachOther();
    void picturesOfLaterParticipantsArrive();
    void theLoudestSpeakerIsKnown();
    void picturesAreSentOnlyToViewers();
    void participantsReturnWithTheServer();
    void aMutedMicrophoneStaysMuted();
    void returningNeedsANewToken();
    void aLongSleepEndsTheCall();
    void anotherDeviceTakesOver();
    void invalidTokensAreRefused();
    void aRoomCanBeClosed();

private:
    std::shared_ptr<CallRoom> join(const QString& room, int number)
    {
        const auto joined = await(m_rooms.join(m_backend.admissionTo(room, number)));
        return joined ? *joined : nullptr;
    }

    // Sets the number of simulated participants in a room. The last one is the loudest.
    void fill(const QString& room, int count)
    {
        QJsonArray people;
        for (int i = 0; i < count; ++i) {
            people.append(QJsonObject{{u"number"_s, 2000 + i}, {u"name"_s, u"Guest %1"_s.arg(i)},
                {u"level"_s, double(i) / count}});
        }
        m_backend.control("extras", {{u"room"_s, room}, {u"people"_s, people}});
    }

    LocalBackend m_backend;
    MediaCallRooms m_rooms{u"ws://"_s + m_backend.address() + u"/calls"_s};
};

namespace {

// A participant's camera or screen. It sends a blue picture 10 times a second.
class Sender : public QObject {
public:
    Sender(std::shared_ptr<CallRoom> room, CallSource source)
        : m_room(std::move(room))
    {
        m_room->setPicturesOn(source, true, {640, 360});
        connect(&m_frames, &QTimer::timeout, this, [this, source] {
            QImage picture(640, 360, QImage::Format_RGB32);
            picture.fill(Qt::blue);
            m_room->showPicture(source, picture);
        });
        m_frames.start(100);
    }

private:
    std::shared_ptr<CallRoom> m_room;
    QTimer m_frames;
};

// Receives the pictures of another participant.
class Viewer {
public:
    explicit Viewer(std::shared_ptr<CallRoom> room)
        : m_room(std::move(room))
    {
    }

    // The track of the participant who joined last, or null.
    const CallTrack* live(CallSource source) const
    {
        const auto& others = m_room->people.value().others;
        return others.empty() ? nullptr : others.back().live(source);
    }
    void look(CallSource source)
    {
        pictures = 0;
        m_pictures = m_room->followPictures(
            live(source)->id, {640, 360}, [this](const CallPicture& picture) {
                pictures += picture.picture.pixelColor(99, 99).blue() > 200;
            });
    }
    void lookAway() { m_pictures = {}; }

    int pictures = 0; // received blue pictures

private:
    std::shared_ptr<CallRoom> m_room;
    Subscription m_pictures;
};

} // namespace

void CallRoomsTest::peopleSeeEachOther()
{
    const auto anna = join(u"a"_s, 1001);
    const auto jan = join(u"a"_s, 1002);
    QVERIFY(anna && jan);
    QTRY_COMPARE(anna->people.value().others.size(), 1U);
    QCOMPARE(anna->people.value().others[0].number, u"1002"_s);

    Viewer viewer(anna);
    QSet<QString> tracks;
    for (int i = 0; i < 2; ++i) {
        const Sender sender(jan, CallSource::camera);
        QTRY_VERIFY(viewer.live(CallSource::camera));
        tracks.insert(viewer.live(CallSource::camera)->id);
        viewer.look(CallSource::camera);
        QTRY_VERIFY(viewer.pictures > 0);
        viewer.lookAway();
        jan->setPicturesOn(CallSource::camera, false, {});
        QTRY_VERIFY(!viewer.live(CallSource::camera));
    }
    QCOMPARE(tracks.size(), 1); // each new track would take memory until the call ends
    jan->leave();
    QTRY_VERIFY(anna->people.value().others.empty());
    QVERIFY(anna->people.value().hasLastLeaverHungUp);
}

// The connection is already open when the first packets of these participants arrive. The receiver
// once failed to handle that.
void CallRoomsTest::picturesOfLaterParticipantsArrive()
{
    const auto anna = join(u"d"_s, 1001);
    QVERIFY(anna);
    Viewer viewer(anna);
    std::vector<std::unique_ptr<Sender>> senders;
    for (int number = 1002; number < 1008; ++number) {
        const auto other = join(u"d"_s, number);
        QVERIFY(other);
        QTRY_COMPARE(anna->people.value().others.size(), senders.size() + 1);
        senders.push_back(std::make_unique<Sender>(other, CallSource::camera));
        QTRY_VERIFY(viewer.live(CallSource::camera));
        viewer.look(CallSource::camera);
        QTRY_VERIFY(viewer.pictures > 0);
    }
}

void CallRoomsTest::theLoudestSpeakerIsKnown()
{
    const auto anna = join(u"loud"_s, 1001);
    QVERIFY(anna);
    fill(u"loud"_s, 100);
    const auto& others = anna->people.value().others;
    QTRY_COMPARE(others.size(), 100U);
    QTRY_VERIFY(others[99].loudness > others[98].loudness);
    QVERIFY(others[98].loudness > others[50].loudness && !others[0].isSpeaking());
    QVERIFY(!others[99].lastSpokeAt.isValid());
    QTest::qWait(2000);
    QVERIFY(others[99].isSpeaking());

    fill(u"loud"_s, 1);
    QTRY_COMPARE(others.size(), 1U);
}

void CallRoomsTest::picturesAreSentOnlyToViewers()
{
    const auto anna = join(u"look"_s, 1001);
    const auto jan = join(u"look"_s, 1002);
    QVERIFY(anna && jan);
    const Sender sender(jan, CallSource::camera);
    Viewer viewer(anna);
    QTRY_VERIFY(viewer.live(CallSource::camera));
    for (int i = 0; i < 3; ++i) {
        viewer.look(CallSource::camera);
        QTRY_VERIFY(viewer.pictures > 5);
        viewer.lookAway();
        QTest::qWait(300);
        viewer.pictures = 0;
        QTest::qWait(200);
        QCOMPARE(viewer.pictures, 0);
    }
}

void CallRoomsTest::participantsReturnWithTheServer()
{
    const auto anna = join(u"back"_s, 1001);
    const auto jan = join(u"back"_s, 1002);
    QVERIFY(anna && jan);
    const Sender camera(jan, CallSource::camera);
    const Sender screen(jan, CallSource::screen);
    const Sender other(anna, CallSource::screen);
    Viewer viewer(anna);
    QTRY_VERIFY(viewer.live(CallSource::camera) && viewer.live(CallSource::screen));
    const QString before = viewer.live(CallSource::screen)->id;

    bool isMissing = false;
    const Subscription people = anna->people.subscribe([&](const CallPeople& present) {
        isMissing |= present.others.size() != 1 || !present.others[0].live(CallSource::screen);
    });
    m_backend.stop();
    QTest::qWait(10'000);
    m_backend.start();
    QTRY_VERIFY(viewer.live(CallSource::screen) && viewer.live(CallSource::screen)->id != before);
    QVERIFY(!isMissing);
    viewer.look(CallSource::screen);
    QTRY_VERIFY(viewer.pictures > 5);
    Viewer back(jan);
    QTRY_VERIFY(back.live(CallSource::screen));
    back.look(CallSource::screen);
    QTRY_VERIFY(back.pictures > 5);

    jan->leave();
    QTRY_VERIFY(anna->people.value().others.empty());
}

// Other participants hear the user exactly while the user's window shows the microphone as on.
void CallRoomsTest::aMutedMicrophoneStaysMuted()
{
    const QTemporaryDir folder;
    const SoundServer sounds(folder);
    QVERIFY(sounds.isRunning());
    const QStringList plug{u"load-module"_s, u"module-sine-source"_s};
    QVERIFY(SoundServer::control(plug)
        && SoundServer::control({u"set-default-source"_s, u"sine_input"_s}));

    const auto anna = join(u"muted"_s, 1001);
    QVERIFY(anna);
    std::shared_ptr<MeetingService> calls;
    std::unique_ptr<CallDevices> devices;
    const auto joinOnNewComputer = [&] {
        calls = CallerAtBackend::meetings(m_backend, 1002, std::make_shared<SystemClock>());
        devices = std::make_unique<CallDevices>(calls);
        QVERIFY(await(calls->startMeeting({u"muted"_s, InterlocutorType::conference})));
    };
    const auto loseConnection = [&](const std::function<void()>& meanwhile) {
        const auto& room = calls->activeMeeting.value()->room;
        m_backend.stop();
        QTRY_VERIFY(!room->people.value().isConnected);
        meanwhile();
        QTest::qWait(2000);
        m_backend.start();
        QTRY_VERIFY_WITH_TIMEOUT(room->people.value().isConnected, 40'000);
        QTRY_VERIFY_WITH_TIMEOUT(anna->people.value().hasConnectedOthers(), 40'000);
    };
    const auto changeMicrophone = [&] {
        QVERIFY(SoundServer::control({u"unload-module"_s, u"module-sine-source"_s}));
        QTRY_VERIFY(devices->lacksMicrophone.value());
        QVERIFY(SoundServer::control(plug));
        QTRY_VERIFY(!devices->lacksMicrophone.value());
    };

    const auto isHeard = [&] {
        const auto& others = anna->people.value().others;
        return !others.empty() && others[0].isSpeaking();
    };
    const auto isShown = [&] {
        const auto& active = calls->activeMeeting.value();
        return active && active->room->people.value().self.live(CallSource::microphone);
    };
    const auto speaks = [&] { return waitUntil([&] { return isHeard() && isShown(); }); };
    const auto isSilent = [&] { // isShown() changes with a short delay
        return QTest::qWaitFor([&] { return !isShown(); }, 500) && !QTest::qWaitFor(isHeard, 3000);
    };

    joinOnNewComputer();
    QTRY_VERIFY(!devices->lacksMicrophone.value() && !devices->options.value().empty());
    // The microphone may be published and heard before it is switched off.
    devices->setMicrophoneEnabled(false);
    std::ignore = QTest::qWaitFor(isHeard, 1000);
    QTRY_VERIFY(!isHeard());
    QVERIFY(isSilent());
    devices->setMicrophoneEnabled(true);
    QVERIFY(speaks());
    const auto isSeen = [&] {
        const auto& others = anna->people.value().others;
        return !others.empty() && others[0].live(CallSource::camera);
    };
    const auto setCameraOn = [&](bool isOn) {
        calls->activeMeeting.value()->room->setPicturesOn(CallSource::camera, isOn, {640, 360});
    };
    setCameraOn(true);
    QTRY_VERIFY(isSeen());
    loseConnection([&] {
        devices->setMicrophoneEnabled(false);
        setCameraOn(false);
    });
    QVERIFY(isSilent());
    QTRY_VERIFY(!isSeen());
    loseConnection([] { });
    QVERIFY(isSilent());
    changeMicrophone();
    QVERIFY(isSilent());
    QVERIFY(devices->setMicrophoneEnabled(true));
    QVERIFY(speaks());
    loseConnection([] { });
    QVERIFY(speaks());
    devices->setMicrophoneEnabled(false);
    joinOnNewComputer(); // a new computer starts with the microphone on
    QVERIFY(speaks());
}

void CallRoomsTest::returningNeedsANewToken()
{
    int renewals = 0;
    const auto renew = [&]() -> Task<ApiResult<MeetingTokenDto>> {
        ++renewals;
        co_return MeetingTokenDto{m_backend.admissionTo(u"old"_s, 1001)};
    };
    const auto joined = await(m_rooms.join(m_backend.admissionTo(u"old"_s, 1001, 1), renew));
    QVERIFY(joined);
    m_backend.stop();
    QTRY_VERIFY(!(*joined)->people.value().isConnected);
    QTest::qWait(2000);
    m_backend.start();
    QTRY_VERIFY_WITH_TIMEOUT((*joined)->people.value().isConnected, 50'000);
    QCOMPARE(renewals, 1);
}

void CallRoomsTest::aLongSleepEndsTheCall()
{
    std::chrono::seconds slept(0);
    int timeReadings = 0;
    MediaCallRooms rooms(u"ws://"_s + m_backend.address() + u"/calls"_s, [&] {
        ++timeReadings;
        return timeSinceBoot() + slept;
    });
    const auto joined = await(rooms.join(m_backend.admissionTo(u"sleep"_s, 1001)));
    QVERIFY(joined);
    bool isOver = false;
    const Subscription end = (*joined)->ended.subscribe([&](bool) { isOver = true; });
    slept = std::chrono::seconds(50);
    timeReadings = 0;
    QTRY_VERIFY(timeReadings > 0);
    QVERIFY(!isOver);
    slept = std::chrono::seconds(112);
    QTRY_VERIFY(isOver);
}

void CallRoomsTest::anotherDeviceTakesOver()
{
    const auto anna = join(u"over"_s, 1001);
    const auto phone = join(u"over"_s, 1002);
    QVERIFY(anna && phone);
    const Sender camera(anna, CallSource::camera);
    bool isOver = false;
    const Subscription end = phone->ended.subscribe([&](bool) { isOver = true; });
    const auto desktop = join(u"over"_s, 1002);
    QVERIFY(desktop);
    QTRY_VERIFY(isOver);
    Viewer viewer(desktop);
    QTRY_VERIFY(viewer.live(CallSource::camera));
    viewer.look(CallSource::camera);
    QTRY_VERIFY(viewer.pictures > 5);
    QTRY_COMPARE(anna->people.value().others.size(), 1U);
}

void CallRoomsTest::invalidTokensAreRefused()
{
    QString token = m_backend.admissionTo(u"b"_s, 1001);
    token.back() = token.back() == u'A' ? u'Q' : u'A'; // another signature
    QVERIFY(!await(m_rooms.join(token)));
}

void CallRoomsTest::aRoomCanBeClosed()
{
    const auto anna = join(u"c"_s, 1001);
    QVERIFY(anna);
    bool isOver = false;
    const Subscription end = anna->ended.subscribe([&](bool) { isOver = true; });
    m_backend.control("close", {{u"room"_s, u"c"_s}});
    QTRY_VERIFY(isOver);
}

QTEST_GUILESS_MAIN(CallRoomsTest)

#include "call_rooms_test.moc"
