#include "feature/calls/infrastructure/call_devices.h"

#include "fakes/active_call.h"
#include "fakes/sound_server.h"

using namespace Qt::StringLiterals;

class CallDevicesTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    // The environment must be set before other threads read it.
    void initTestCase()
    {
        qputenv("TEST_CAMERA", "videotestsrc is-live=true");
        SoundServer::prepare(m_folder);
    }

    // A camera is open only while its pictures are sent.
    void aRefusedCameraIsSwitchedOff()
    {
        const ActiveCall call;
        CallDevices devices(call.service);
        int losses = 0;
        const Subscription loss = devices.cameraLost.subscribe([&](bool) { ++losses; });
        const std::set camera{CallSource::camera};

        QVERIFY(devices.setCameraEnabled(true));
        QCOMPARE(call.room().sent, camera);
        call.room().refuse(CallSource::microphone);
        QCOMPARE(call.room().sent, camera);
        call.room().refuse(CallSource::camera);
        QCOMPARE(call.room().sent, std::set<CallSource>());
        QCOMPARE(losses, 1);
        QVERIFY(devices.setCameraEnabled(true));
        QCOMPARE(call.room().sent, camera);
    }

    // The sound server offers the speaker's sound as a microphone.
    void theSpeakerIsNotUsedAsMicrophone()
    {
        const SoundServer sounds(m_folder);
        QVERIFY(sounds.isRunning());
        const ActiveCall call;
        CallDevices devices(call.service);
        QTRY_VERIFY(devices.lacksMicrophone.value());
        QVERIFY(!devices.setMicrophoneEnabled(true));
        QVERIFY(!call.room().isMicrophoneOn);

        QVERIFY(SoundServer::plugMicrophone());
        QTRY_VERIFY(!devices.lacksMicrophone.value());
        QVERIFY(!call.room().isMicrophoneOn); // until the user switches it on
        QVERIFY(devices.setMicrophoneEnabled(true));
        QVERIFY(call.room().isMicrophoneOn);
        call.start(Interlocutor{u"3"_s, InterlocutorType::user});
        QVERIFY(call.room().isMicrophoneOn);

        // A microphone that was on when it was unplugged is on again when it is plugged in, unless
        // the user has muted it meanwhile.
        for (const bool isMuted : {false, true}) {
            QVERIFY(SoundServer::unplugMicrophone());
            QTRY_VERIFY(devices.lacksMicrophone.value());
            QVERIFY(!call.room().isMicrophoneOn);
            if (isMuted)
                devices.setMicrophoneEnabled(false);
            QVERIFY(SoundServer::plugMicrophone());
            QTRY_VERIFY(!devices.lacksMicrophone.value());
            QCOMPARE(call.room().isMicrophoneOn, !isMuted);
        }
    }

    void aRestartedSoundServerIsFound()
    {
        auto sounds = std::make_unique<SoundServer>(m_folder);
        QVERIFY(SoundServer::plugMicrophone());
        const ActiveCall call;
        CallDevices devices(call.service);
        QTRY_VERIFY(call.room().isMicrophoneOn);
        sounds.reset();
        QTRY_VERIFY(!call.room().isMicrophoneOn);
        sounds = std::make_unique<SoundServer>(m_folder);
        QVERIFY(SoundServer::plugMicrophone());
        QTRY_VERIFY(call.room().isMicrophoneOn);
    }

    // The desktop may move the call to another speaker. A chosen speaker is also used in later
    // calls.
    void theSpeakerInUseIsMarked()
    {
        const SoundServer sounds(m_folder);
        QVERIFY(SoundServer::control(
            {u"load-module"_s, u"module-null-sink"_s, u"sink_name=headset"_s}));
        const auto speaker = [](const CallDevices& devices) {
            const auto& all = devices.options.value();
            const auto used = std::ranges::find_if(all, [](const MediaDeviceOption& option) {
                return option.kind == MediaDeviceOption::AudioOutput && option.isSelected;
            });
            return used == all.end() ? MediaDeviceOption() : *used;
        };
        MediaDeviceOption headset;
        {
            const ActiveCall call;
            CallDevices devices(call.service);
            QTRY_COMPARE(speaker(devices).deviceId, u"null"_s);
            QVERIFY(SoundServer::control({u"move-sink-input"_s, u"0"_s, u"headset"_s}));
            QTRY_COMPARE(speaker(devices).deviceId, u"headset"_s);
            headset = speaker(devices);
            QVERIFY(SoundServer::control({u"move-sink-input"_s, u"0"_s, u"null"_s}));
            QTRY_COMPARE(speaker(devices).deviceId, u"null"_s);
            QVERIFY(devices.select(headset));
            QTRY_COMPARE(speaker(devices), headset);
        }
        const ActiveCall call;
        const CallDevices devices(call.service);
        QTRY_COMPARE(speaker(devices), headset);
    }

private:
    const QTemporaryDir m_folder;
};

QTEST_GUILESS_MAIN(CallDevicesTest)
#include "call_devices_test.moc"
