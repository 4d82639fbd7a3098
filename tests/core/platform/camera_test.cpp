#include "core/platform/capture/camera.h"
#include "fakes/missing_plugin.h"
#include "fakes/pipewire_server.h"
#include "fakes/published_pictures.h"

#include <QSignalSpy>

using namespace Qt::StringLiterals;

// LeakSanitizer needs complete stack traces to recognise the known leaks of GStreamer's plugins.
extern "C" const char* __asan_default_options()
{
    return "fast_unwind_on_malloc=0";
}

class CameraTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void initTestCase() { gst_init(nullptr, nullptr); }
    void camerasWithTheSameNameGetNumbers();
    void failsIfAPluginIsMissing();
    void everyNewCameraObjectFindsTheCameras();

private:
    PipeWireServer m_server;
};

static GstElement* plugIn(const QByteArray& colour)
{
    return publishPictures("videotestsrc is-live=true pattern=" + colour
            + " ! video/x-raw,format=BGRx,width=640,height=480,framerate=15/1",
        "media.class=Video/Source,node.description=Camera,node.name=" + colour);
}

void CameraTest::camerasWithTheSameNameGetNumbers()
{
    std::vector<GstElement*> plugged;
    for (const char* colour : {"red", "blue"}) {
        plugged.push_back(plugIn(colour));
        QTRY_VERIFY(PipeWireServer::findNode(QString::fromLatin1(colour)));
    }

    Camera camera;
    QTRY_COMPARE(camera.devices().size(), 2U);
    QStringList names;
    QSet<QRgb> colours;
    QImage seen;
    connect(&camera, &Camera::pictureTaken, this, [&](const QImage& picture) { seen = picture; });
    for (const CameraDevice& device : camera.devices()) {
        names.append(device.name);
        seen = {};
        QVERIFY(camera.start(device.id, {640, 480}));
        QTRY_VERIFY(!seen.isNull());
        colours.insert(seen.pixel(99, 99));
        camera.stop();
    }
    QCOMPARE(names, QStringList({u"Camera"_s, u"Camera (2)"_s}));
    QCOMPARE(colours.size(), 2);

    std::ranges::for_each(plugged, withdrawPictures);
    QTRY_VERIFY(camera.devices().empty());
}

void CameraTest::failsIfAPluginIsMissing()
{
    auto* plugged = plugIn("red");
    {
        Camera camera;
        QTRY_COMPARE(camera.devices().size(), 1U);
        const QSignalSpy failed(&camera, &Camera::failed);
        const MissingPlugin missing("appsink");
        QVERIFY(camera.start(camera.devices()[0].id, {640, 480}));
        QTRY_COMPARE(failed.count(), 1);
    }
    withdrawPictures(plugged);
}

// The second round runs after a restart of PipeWire's server.
void CameraTest::everyNewCameraObjectFindsTheCameras()
{
    for (int i = 0; i < 2; ++i) {
        for (int call = 0; call < 300; ++call) {
            const Camera camera;
            QVERIFY(QSignalSpy(&camera, &Camera::devicesChanged).wait(deadline));
        }
        auto* plugged = plugIn("red");
        {
            const Camera camera;
            QTRY_COMPARE(camera.devices().size(), 1U);
        }
        withdrawPictures(plugged);
        // The server's folder can differ from the program's, as in `./run --second`.
        if (i == 0)
            qputenv("PIPEWIRE_RUNTIME_DIR", qgetenv("XDG_RUNTIME_DIR"));
        qputenv("XDG_RUNTIME_DIR", "/nowhere");
        m_server.restart();
    }
}

QTEST_GUILESS_MAIN(CameraTest)
#include "camera_test.moc"
