#include "await.h"
#include "fakes/caller_at_backend.h"
#include "fakes/sound_server.h"
#include "feature/calls/infrastructure/call_devices.h"

#include <QTest>
#include <QTimer>

#include <cmath>

using namespace Qt::StringLiterals;

namespace {

// A participant who hums and listens, without a sound server.
class Hummer {
public:
    explicit Hummer(std::shared_ptr<CallRoom> room)
        : m_room(std::move(room))
    {
        m_room->setMicrophoneOn(true);
        QObject::connect(&m_frames, &QTimer::timeout, [this] {
            SoundFrame hum;
            for (size_t i = 0; i < hum.size(); ++i) // five periods per frame
                hum[i] = std::int16_t(8000 * std::sin(double(i) / hum.size() * 10 * M_PI));
            m_room->voices()->say(hum);
            const SoundFrame heard = m_room->voices()->hear();
            hasHeardSomething |= std::ranges::max(heard) > 100;
        });
        m_frames.start(10);
    }

    bool hasHeardSomething = false;

private:
    std::shared_ptr<CallRoom> m_room;
    QTimer m_frames;
};

} // namespace

// A call between a user with a sound server and a participant without one.
class CallSoundTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void init()
    {
        m_soundServer = std::make_unique<SoundServer>(m_folder);
        QVERIFY(SoundServer::plugLoudMicrophone());
        m_meetings = CallerAtBackend::meetings(m_backend, 1001, std::make_shared<SystemClock>());
        m_devices = std::make_unique<CallDevices>(m_meetings);
    }
    void cleanup()
    {
        m_meetings->leaveMeeting();
        m_devices.reset();
        m_soundServer.reset();
    }

    void soundWorksAfterTheSoundServerHasRestarted()
    {
        const auto restart = [&] {
            m_soundServer.reset();
            m_soundServer = std::make_unique<SoundServer>(m_folder);
            return SoundServer::plugLoudMicrophone();
        };
        m_soundServer.reset(); // the user joins without a sound server
        startCall(u"a"_s);
        bool isLost = false;
        const Subscription people = m_meetings->activeMeeting.value()->room->people.subscribe(
            [&](const CallPeople& present) { isLost |= !present.isConnected; });
        const auto other = join(u"a"_s);
        for (int i = 0; i < 2; ++i) {
            QVERIFY(restart());
            QVERIFY(waitUntil([] { return SoundServer::secondsHeard() > 0; }));
            other->hasHeardSomething = false;
            QTRY_VERIFY(other->hasHeardSomething);
        }
        QVERIFY(!isLost);
    }

    // The microphone is muted while it is being published, or shortly after that.
    void aMicrophoneThatWasJustMutedIsSilent()
    {
        for (const int delay : {60, 120}) {
            const QString room = QString::number(delay);
            const auto other = join(room);
            startCall(room);
            QTRY_VERIFY(!m_devices->lacksMicrophone.value() && !m_devices->options.value().empty());
            QTest::qWait(delay);
            QVERIFY(m_devices->setMicrophoneEnabled(false));
            QTest::qWait(300); // until earlier sound has arrived
            other->hasHeardSomething = false;
            QTest::qWait(2000);
            QVERIFY(!other->hasHeardSomething);
            m_meetings->leaveMeeting();
        }
    }

private:
    void startCall(const QString& room)
    {
        QVERIFY(await(m_meetings->startMeeting({room, InterlocutorType::conference})));
    }
    std::unique_ptr<Hummer> join(const QString& room)
    {
        const auto joined
            = await(CallerAtBackend::rooms(m_backend)->join(m_backend.admissionTo(room, 1002)));
        return joined ? std::make_unique<Hummer>(*joined) : nullptr;
    }

    LocalBackend m_backend;
    const QTemporaryDir m_folder;
    std::unique_ptr<SoundServer> m_soundServer;
    std::shared_ptr<MeetingService> m_meetings;
    std::unique_ptr<CallDevices> m_devices;
};

QTEST_GUILESS_MAIN(CallSoundTest)

#include "call_sound_test.moc"
