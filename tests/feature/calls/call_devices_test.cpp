#include "feature/calls/infrastructure/call_devices.h"

#include "fakes/active_call.h"

#include <QTest>

class CallDevicesTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    // A camera is open only while its pictures are sent.
    void aCameraThatIsNotSentGoesOff()
    {
        qputenv("TEST_CAMERA", "videotestsrc is-live=true");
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
};

QTEST_GUILESS_MAIN(CallDevicesTest)
#include "call_devices_test.moc"
