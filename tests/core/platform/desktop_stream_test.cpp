#include "core/platform/capture/desktop_stream.h"
#include "fakes/missing_plugin.h"
#include "fakes/pipewire_server.h"
#include "fakes/published_pictures.h"
#include "fakes/screen_portal.h"

#include <QSignalSpy>

#include <cstring>

using namespace Qt::StringLiterals;

// LeakSanitizer needs complete stack traces to recognise the known leaks of GStreamer's plugins.
extern "C" const char* __asan_default_options()
{
    return "fast_unwind_on_malloc=0";
}

// Shares a blue window, with a session bus and a PipeWire server that only this test uses.
class DesktopStreamTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void initTestCase() { gst_init(nullptr, nullptr); }
    void init();
    void cleanup();
    void takesPicturesOfTheChosenSource();
    void picturesOfWindowsAreCropped_data();
    void picturesOfWindowsAreCropped();
    void picturesOfWindowsDoNotIncludeTheShadow();
    void endsWhenTheDesktopStopsSharing_data();
    void endsWhenTheDesktopStopsSharing();
    void reportsADesktopWithoutAPortal();
    void endsIfAPluginIsMissing();
    void theUserCanCancelTheDialog();
    void aDeletedStreamClosesTheDialog();

private:
    void showWindow(const QByteArray& format);

    const PipeWireServer m_server;
    GstElement* m_window = nullptr;
    quint32 m_node = 0;
};

void DesktopStreamTest::init()
{
    showWindow("BGRx");
}

void DesktopStreamTest::showWindow(const QByteArray& format)
{
    m_window = publishPictures("videotestsrc name=source is-live=true pattern=blue ! "
                               "video/x-raw,format="
            + format + ",width=640,height=480,framerate=15/1",
        "node.name=window");
    QTRY_VERIFY((m_node = PipeWireServer::findNode(u"window"_s)) != 0);
}

void DesktopStreamTest::cleanup()
{
    withdrawPictures(m_window);
    QTRY_COMPARE(PipeWireServer::findNode(u"window"_s), 0U);
}

void DesktopStreamTest::takesPicturesOfTheChosenSource()
{
    ScreenPortal desktop(m_node);
    auto stream = std::make_unique<DesktopStream>();
    QList<QImage> seen; // the receiver may keep the pictures
    connect(stream.get(), &ScreenStream::pictureTaken, this,
        [&](const QImage& picture) { seen.append(picture); });
    QTRY_VERIFY(seen.size() > 20);
    QCOMPARE(seen[0].size(), QSize(640, 480));
    QCOMPARE(seen[0].pixelColor(9, 9), QColor(Qt::blue));
    QCOMPARE(desktop.sourceOptions[u"types"_s].toUInt(), 3U);
    QCOMPARE(desktop.sourceOptions[u"cursor_mode"_s].toUInt(), 2U);
    QCOMPARE(desktop.closed, 0);
    stream.reset();
    QTRY_COMPARE(desktop.closed, 1);
}

static void changePictures(GstElement* window, void (*change)(QImage&))
{
    const auto changeNext = [](GstPad*, GstPadProbeInfo* probe, void* how) {
        GstMapInfo memory;
        if (!gst_buffer_map(GST_PAD_PROBE_INFO_BUFFER(probe), &memory, GST_MAP_WRITE))
            return GST_PAD_PROBE_DROP; // PipeWire has taken the buffer back: the viewer has ended
        QImage screen(memory.data, 640, 480, QImage::Format_ARGB32);
        reinterpret_cast<void (*)(QImage&)>(how)(screen);
        gst_buffer_unmap(GST_PAD_PROBE_INFO_BUFFER(probe), &memory);
        return GST_PAD_PROBE_OK;
    };
    auto* source = gst_bin_get_by_name(GST_BIN(window), "source");
    auto* pad = gst_element_get_static_pad(source, "src");
    gst_pad_add_probe(
        pad, GST_PAD_PROBE_TYPE_BUFFER, changeNext, reinterpret_cast<void*>(change), nullptr);
    gst_object_unref(pad);
    gst_object_unref(source);
}

static void fillRect(QImage& image, const QRect& rect, QRgb color)
{
    for (int y = rect.top(); y <= rect.bottom(); ++y)
        std::fill_n(reinterpret_cast<QRgb*>(image.scanLine(y)) + rect.left(), rect.width(), color);
}

void DesktopStreamTest::picturesOfWindowsAreCropped_data()
{
    QTest::addColumn<bool>("isWindow");
    QTest::newRow("window") << true;
    QTest::newRow("screen") << false;
}

// Some desktops send pictures of a window that are as large as the screen.
void DesktopStreamTest::picturesOfWindowsAreCropped()
{
    QFETCH(const bool, isWindow);
    changePictures(m_window, [](QImage& screen) {
        screen.fill(Qt::transparent);
        fillRect(screen, {0, 0, 300, 200}, 0x000000ff); // blue; BGRx has no alpha channel
    });
    ScreenPortal desktop(m_node);
    desktop.showsWindow = isWindow;
    const DesktopStream stream;
    QImage seen;
    connect(
        &stream, &ScreenStream::pictureTaken, this, [&](const QImage& picture) { seen = picture; });
    QTRY_VERIFY(!seen.isNull());
    QCOMPARE(seen.size(), isWindow ? QSize(300, 200) : QSize(640, 480));
    QCOMPARE(seen.pixelColor(299, 199), QColor(Qt::blue));
    // The last pixel must be opaque: otherwise Orvo's window would be transparent there.
    const auto* last = reinterpret_cast<const QRgb*>(seen.constScanLine(seen.height() - 1));
    QCOMPARE(qAlpha(last[seen.width() - 1]), 255);
}

void DesktopStreamTest::picturesOfWindowsDoNotIncludeTheShadow()
{
    cleanup();
    showWindow("BGRA");
    changePictures(m_window, [](QImage& screen) {
        screen.fill(Qt::transparent);
        fillRect(screen, {10, 10, 340, 250}, 0x50000000);
        fillRect(screen, {30, 20, 300, 200}, 0xff0000ff);
    });
    ScreenPortal desktop(m_node);
    desktop.showsWindow = true;
    const DesktopStream stream;
    QImage seen;
    connect(
        &stream, &ScreenStream::pictureTaken, this, [&](const QImage& picture) { seen = picture; });
    QTRY_COMPARE(seen.size(), QSize(300, 200));
    QCOMPARE(seen.pixelColor(0, 0), QColor(Qt::blue));
    QCOMPARE(seen.pixelColor(299, 199), QColor(Qt::blue));
}

void DesktopStreamTest::endsWhenTheDesktopStopsSharing_data()
{
    QTest::addColumn<bool>("isCrash");
    QTest::newRow("by the user") << false;
    QTest::newRow("by a crash") << true;
}

void DesktopStreamTest::endsWhenTheDesktopStopsSharing()
{
    QFETCH(const bool, isCrash);
    auto desktop = std::make_unique<ScreenPortal>(m_node);
    const DesktopStream stream;
    const QSignalSpy pictures(&stream, &ScreenStream::pictureTaken);
    const QSignalSpy end(&stream, &ScreenStream::ended);
    QTRY_VERIFY(!pictures.isEmpty());
    if (isCrash)
        desktop.reset();
    else
        desktop->endSession();
    QTRY_COMPARE(end.count(), 1);
}

void DesktopStreamTest::reportsADesktopWithoutAPortal()
{
    const DesktopStream stream;
    const QSignalSpy unsupported(&stream, &ScreenStream::unsupported);
    QTRY_COMPARE(unsupported.count(), 1);
}

void DesktopStreamTest::endsIfAPluginIsMissing()
{
    const MissingPlugin missing("videocrop");
    const ScreenPortal desktop(m_node);
    const DesktopStream stream;
    const QSignalSpy end(&stream, &ScreenStream::ended);
    QTRY_COMPARE(end.count(), 1);
}

void DesktopStreamTest::theUserCanCancelTheDialog()
{
    ScreenPortal desktop(m_node);
    for (const uint refusal : {1U, 2U}) {
        desktop.refusal = refusal;
        const DesktopStream stream;
        const QSignalSpy cancelled(&stream, &ScreenStream::cancelled);
        const QSignalSpy end(&stream, &ScreenStream::ended);
        QTRY_COMPARE(cancelled.count() + end.count(), 1);
        QCOMPARE(cancelled.count(), refusal == 1 ? 1 : 0);
    }
}

void DesktopStreamTest::aDeletedStreamClosesTheDialog()
{
    ScreenPortal desktop(m_node);
    desktop.answers = false;
    auto stream = std::make_unique<DesktopStream>();
    QTRY_VERIFY(desktop.isAsking);
    stream.reset();
    QTRY_COMPARE(desktop.closed, 2);
}

QTEST_GUILESS_MAIN(DesktopStreamTest)

#include "desktop_stream_test.moc"
