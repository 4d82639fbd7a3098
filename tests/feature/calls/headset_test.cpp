#include "fakes/active_call.h"
#include "fakes/pipewire_sounds.h"
#include "feature/calls/infrastructure/call_devices.h"

using namespace Qt::StringLiterals;

// The microphone and the speaker that a call uses.
static QStringList devicesIn(const CallDevices& devices)
{
    QStringList used;
    for (const MediaDeviceOption& option : devices.options.value()) {
        if (option.isSelected)
            used.append(option.deviceId);
    }
    return used;
}

class HeadsetTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void initTestCase()
    {
        QVERIFY(m_sounds.isRunning());
        const PipeWireHeadset headset(u"headset"_s);
        for (const QString& preferred : {u"laptop"_s, u"headset"_s}) {
            PipeWireSounds::ask({u"set-default-sink"_s, preferred});
            PipeWireSounds::ask({u"set-default-source"_s, preferred + u"-microphone"_s});
        }
    }

    void aHeadsetThatWasOffIsUsedAgain()
    {
        auto headset = std::make_unique<PipeWireHeadset>(u"headset"_s);
        for (int i = 0; i < 2; ++i) {
            const ActiveCall call;
            const CallDevices devices(call.service);
            QTRY_COMPARE(devicesIn(devices), m_headset);
            headset.reset();
            QTRY_COMPARE(devicesIn(devices), m_laptop);
            headset = std::make_unique<PipeWireHeadset>(u"headset"_s);
            QTRY_COMPARE(devicesIn(devices), m_headset);
        }
    }

    // The sound server moves the call to each new default device.
    void aChosenDeviceStays()
    {
        const ActiveCall call;
        CallDevices devices(call.service);
        QTRY_COMPARE(devicesIn(devices), m_laptop);
        const auto options = devices.options.value();
        for (const MediaDeviceOption& option : options)
            QVERIFY(devices.select(option));
        for (int i = 0; i < 2; ++i) {
            const PipeWireHeadset headset(u"headset"_s);
            QTRY_COMPARE(devices.options.value().size(), 6U);
            QTest::qWait(500);
            QTRY_COMPARE(devicesIn(devices), m_laptop);
        }
    }

private:
    const QStringList m_laptop{u"laptop-microphone"_s, u"laptop"_s};
    const QStringList m_headset{u"headset-microphone"_s, u"headset"_s};
    const PipeWireSounds m_sounds;
    const PipeWireHeadset m_screen{u"screen"_s};
    const PipeWireHeadset m_ownDevices{u"laptop"_s};
};

QTEST_GUILESS_MAIN(HeadsetTest)
#include "headset_test.moc"
