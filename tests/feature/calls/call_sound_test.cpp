#include "fakes/caller_at_backend.h"
#include "fakes/sound_server.h"
#include "feature/calls/infrastructure/call_devices.h"
#include "result_of.h"

using namespace Qt::StringLiterals;

// Two people in a call, each with a computer of their own.
class CallSoundTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void peopleHearEachOtherAfterTheSoundServerWasStartedAgain();
};

static int speak(const QString& backend, const QString& token)
{
    MediaCallRooms rooms(u"ws://%1/calls"_s.arg(backend));
    const auto room = resultOf(rooms.join(token, {}));
    return room && (*room)->setMicrophoneOn(true) ? QCoreApplication::exec() : 1;
}

void CallSoundTest::peopleHearEachOtherAfterTheSoundServerWasStartedAgain()
{
    LocalBackend backend;
    const QTemporaryDir elsewhere;
    const SoundServer othersServer(elsewhere);
    QVERIFY(SoundServer::plugLoudMicrophone());
    const auto othersEnvironment = QProcessEnvironment::systemEnvironment();

    const QTemporaryDir here;
    auto server = std::make_unique<SoundServer>(here);
    QVERIFY(SoundServer::plugMicrophone());
    const auto meetings = CallerAtBackend::meetings(backend, 1001, std::make_shared<SystemClock>());
    const CallDevices devices(meetings);
    const auto call
        = [&] { return resultOf(meetings->startMeeting({u"a"_s, InterlocutorType::conference})); };
    const auto isMicrophoneOn = [&] {
        const auto people = meetings->activeMeeting.value()->room->people.value();
        return people.isConnected && people.self.live(CallSource::microphone);
    };
    const auto restart = [&] {
        server.reset();
        server = std::make_unique<SoundServer>(here);
        return SoundServer::plugMicrophone();
    };

    // Who waits for the other goes on waiting.
    QVERIFY(call());
    QTRY_VERIFY(isMicrophoneOn());
    const auto first = meetings->activeMeeting.value()->room;
    QVERIFY(restart());
    QTRY_VERIFY(!isMicrophoneOn());
    QTRY_VERIFY(isMicrophoneOn());
    QProcess other;
    other.setProcessEnvironment(othersEnvironment);
    other.start(QCoreApplication::applicationFilePath(),
        {u"speak"_s, backend.address(), backend.admissionTo(u"a"_s, 1002)});
    QTRY_VERIFY_WITH_TIMEOUT(SoundServer::isHeard(), 20'000);

    QVERIFY(restart());
    QTRY_VERIFY_WITH_TIMEOUT(SoundServer::isHeard(), 20'000);
    QTRY_VERIFY(isMicrophoneOn());
    QCOMPARE(meetings->activeMeeting.value()->room, first);

    meetings->leaveMeeting();
    QVERIFY(restart());
    QVERIFY(call());
    QTRY_VERIFY_WITH_TIMEOUT(SoundServer::isHeard(), 20'000);
    QTRY_VERIFY(isMicrophoneOn());
    meetings->leaveMeeting();
    other.terminate();
    other.waitForFinished();
}

int main(int argc, char* argv[])
{
    const QCoreApplication app(argc, argv);
    const QStringList arguments = QCoreApplication::arguments();
    if (arguments.value(1) == u"speak"_s)
        return speak(arguments[2], arguments[3]);
    CallSoundTest test;
    return QTest::qExec(&test, argc, argv);
}

#include "call_sound_test.moc"
