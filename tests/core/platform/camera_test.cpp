#include "core/platform/capture/camera.h"
#include "fakes/missing_plugin.h"
#include "fakes/pipewire_server.h"
#include "fakes/published_picture.h"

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

static std::unique_ptr<PublishedPicture> plugIn(const QColor& colour)
{
    QImage picture(640, 480, QImage::Format_RGB32);
    picture.fill(colour);
    return std::make_unique<PublishedPicture>(
        picture, "media.class=Video/Source,node.description=Camera");
}

void CameraTest::camerasWithTheSameNameGetNumbers()
{
    std::vector<std::unique_ptr<PublishedPicture>> plugged;
    for (const QColor colour : {Qt::red, Qt::blue})
        plugged.push_back(plugIn(colour));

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

    plugged.clear();
    QTRY_VERIFY(camera.devices().empty());
}

void CameraTest::failsIfAPluginIsMissing()
{
    const auto plugged = plugIn(Qt::red);
    Camera camera;
    QTRY_COMPARE(camera.devices().size(), 1U);
    const QSignalSpy failed(&camera, &Camera::failed);
    const MissingPlugin missing("appsink");
    QVERIFY(camera.start(camera.devices()[0].id, {640, 480}));
    QTRY_COMPARE(failed.count(), 1);
}

// The second round runs after a restart of PipeWire's server.
void CameraTest::everyNewCameraObjectFindsTheCameras()
{
    for (int i = 0; i < 2; ++i) {
        for (int call = 0; call < 300; ++call) {
            const Camera camera;
            QVERIFY(QSignalSpy(&camera, &Camera::devicesChanged).wait(deadline));
        }
        auto plugged = plugIn(Qt::red);
        {
            const Camera camera;
            QTRY_COMPARE(camera.devices().size(), 1U);
        }
        plugged.reset();
        // The server's folder can differ from the program's, as in `./run --second`.
        if (i == 0)
            qputenv("PIPEWIRE_RUNTIME_DIR", qgetenv("XDG_RUNTIME_DIR"));
        qputenv("XDG_RUNTIME_DIR", "/nowhere");
        m_server.restart();
    }
}

QTEST_GUILESS_MAIN(CameraTest)
#include "camera_test.moc"
