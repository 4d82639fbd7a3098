#include "core/platform/capture/desktop_stream.h"
#include "fakes/missing_plugin.h"
#include "fakes/pipewire_server.h"
#include "fakes/published_picture.h"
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
    void showWindow(const QImage& picture);

    const PipeWireServer m_server;
    std::optional<PublishedPicture> m_window;
};

void DesktopStreamTest::init()
{
    QImage picture(640, 480, QImage::Format_RGB32);
    picture.fill(Qt::blue);
    showWindow(picture);
}

void DesktopStreamTest::showWindow(const QImage& picture)
{
    m_window.emplace(picture, "node.description=Window");
}

void DesktopStreamTest::takesPicturesOfTheChosenSource()
{
    ScreenPortal desktop(m_window->node());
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
    QImage screen(640, 480, QImage::Format_RGB32);
    fillRect(screen, screen.rect(), 0);
    fillRect(screen, {0, 0, 300, 200}, 0x000000ff); // blue without an alpha channel
    showWindow(screen);
    ScreenPortal desktop(m_window->node());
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
    QImage screen(640, 480, QImage::Format_ARGB32);
    screen.fill(Qt::transparent);
    fillRect(screen, {10, 10, 340, 250}, 0x50000000);
    fillRect(screen, {30, 20, 300, 200}, 0xff0000ff);
    showWindow(screen);
    ScreenPortal desktop(m_window->node());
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
    auto desktop = std::make_unique<ScreenPortal>(m_window->node());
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
    const ScreenPortal desktop(m_window->node());
    const DesktopStream stream;
    const QSignalSpy end(&stream, &ScreenStream::ended);
    QTRY_COMPARE(end.count(), 1);
}

void DesktopStreamTest::theUserCanCancelTheDialog()
{
    ScreenPortal desktop(m_window->node());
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
    ScreenPortal desktop(m_window->node());
    desktop.answers = false;
    auto stream = std::make_unique<DesktopStream>();
    QTRY_VERIFY(desktop.isAsking);
    stream.reset();
    QTRY_COMPARE(desktop.closed, 2);
}

QTEST_GUILESS_MAIN(DesktopStreamTest)

#include "desktop_stream_test.moc"
