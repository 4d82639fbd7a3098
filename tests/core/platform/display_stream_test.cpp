#include "await.h"
#include "core/platform/capture/display_stream.h"
#include "core/platform/capture/screen_sources.h"
#include "fakes/test_display.h"

#include <QGuiApplication>
#include <QSemaphore>
#include <QSignalSpy>
#include <QThreadPool>
#include <QTimer>

using namespace Qt::StringLiterals;

namespace {

// Keeps the last picture of a stream and counts its signals.
struct Viewer {
    explicit Viewer(const QString& source)
        : stream(source)
    {
        QObject::connect(&stream, &ScreenStream::pictureTaken, &stream,
            [this](const QImage& picture) { seen = picture.copy(); });
    }

    QColor at(int x, int y) const { return seen.valid(x, y) ? seen.pixelColor(x, y) : QColor(); }

    DisplayStream stream;
    QImage seen;
    QSignalSpy pictures{&stream, &ScreenStream::pictureTaken};
    QSignalSpy end{&stream, &ScreenStream::ended};
};

} // namespace

class DisplayStreamTest : public QObject {
    Q_OBJECT

public:
    explicit DisplayStreamTest(const TestDisplay& display)
        : m_display(display)
    {
    }

private Q_SLOTS:
    void listsWindowsAndScreens();
    void showsCoveredWindows();
    void picturesAreOpaque();
    void unchangedPicturesAreSentOnce();
    void theLastChangeIsSentWhileTheProgramIsBusy();
    void followsAWindowUntilItIsClosed();
    void showsThePointer();
    void windowIdsMayBeReused();
    void aScreenIsAPartOfTheDesktop();
    void largePicturesAreScaledDown();

private:
    const TestDisplay& m_display;
};

void DisplayStreamTest::listsWindowsAndScreens()
{
    ColouredWindow yellow(u"Żółte"_s, {100, 100, 400, 300}, Qt::yellow);
    const ColouredWindow panel(u"Panel"_s, {0, 0, 400, 30}, Qt::gray);
    ColouredWindow minimised(u"Minimised"_s, {100, 100, 400, 300}, Qt::red);
    m_display.makePanel(panel);
    m_display.setWindows({&yellow, &panel, &minimised});
    minimised.hide();

    const ScreenSources sources;
    std::vector<ScreenSource> windows;
    QTRY_VERIFY((windows = await(sources.windows())).size() == 1);
    QCOMPARE(windows[0].id, yellow.source());
    QCOMPARE(windows[0].name, u"Żółte"_s);
    QCOMPARE(windows[0].thumbnail.pixelColor(50, 50), QColor(Qt::yellow));

    const auto screens = await(sources.screens());
    QCOMPARE(screens.size(), 1U);
    QCOMPARE(screens[0].thumbnail.pixelColor(100, 100), QColor(Qt::yellow));
}

void DisplayStreamTest::showsCoveredWindows()
{
    const ColouredWindow covered(u"Covered"_s, {100, 100, 400, 300}, Qt::yellow);
    const ColouredWindow above(u"Above"_s, {100, 100, 400, 300}, Qt::red);
    m_display.setWindows({&covered, &above});
    const Viewer viewer(covered.source());
    const Viewer screen(QGuiApplication::primaryScreen()->name());
    QTRY_COMPARE(viewer.at(200, 150), QColor(Qt::yellow));
    QCOMPARE(viewer.seen.size(), QSize(400, 300));
    QTRY_COMPARE(screen.at(300, 250), QColor(Qt::red));
}

void DisplayStreamTest::picturesAreOpaque()
{
    const ColouredWindow window(u"Drawn by another program"_s, {100, 100, 400, 300}, Qt::yellow);
    m_display.setWindows({&window});
    const Viewer viewer(window.source());
    QTRY_COMPARE(viewer.at(200, 150), QColor(Qt::yellow));
    m_display.fill(window, 0x0000ff);
    QTRY_COMPARE(viewer.at(200, 150), QColor(Qt::blue));
    QCOMPARE(reinterpret_cast<const QRgb*>(viewer.seen.constScanLine(9))[9], 0xff0000ffU);
}

void DisplayStreamTest::unchangedPicturesAreSentOnce()
{
    ColouredWindow window(u"Still"_s, {100, 100, 400, 300}, Qt::yellow);
    m_display.setWindows({&window});
    const Viewer viewer(window.source());
    QTRY_COMPARE(viewer.at(200, 150), QColor(Qt::yellow));
    const auto before = viewer.pictures.count();
    QTest::qWait(500);
    QCOMPARE(viewer.pictures.count(), before);
    window.paint(Qt::blue);
    QTRY_COMPARE(viewer.at(200, 150), QColor(Qt::blue));
}

void DisplayStreamTest::theLastChangeIsSentWhileTheProgramIsBusy()
{
    ColouredWindow window(u"Slide"_s, {100, 100, 400, 300}, Qt::yellow);
    m_display.setWindows({&window});
    const Viewer viewer(window.source());
    QTRY_COMPARE(viewer.at(200, 150), QColor(Qt::yellow));

    // Holds back the next picture until the window has changed.
    QThreadPool& pool = *QThreadPool::globalInstance();
    const int threads = pool.maxThreadCount();
    QSemaphore isPainted;
    pool.setMaxThreadCount(1);
    pool.start([&] { isPainted.acquire(); });
    window.paint(Qt::blue);
    QTest::qWait(200);

    // The picture is taken just before the stream's timer fires.
    QTimer::singleShot(1, &window, [&] {
        isPainted.release();
        pool.waitForDone();
    });
    QThread::msleep(100);
    QTRY_COMPARE(viewer.at(200, 150), QColor(Qt::blue));
    pool.setMaxThreadCount(threads);
}

void DisplayStreamTest::followsAWindowUntilItIsClosed()
{
    ColouredWindow window(u"Closing"_s, {100, 100, 400, 300}, Qt::yellow);
    m_display.setWindows({&window});
    const Viewer viewer(window.source());
    QTRY_COMPARE(viewer.at(200, 150), QColor(Qt::yellow));
    window.resize(200, 100);
    QTRY_COMPARE(viewer.seen.size(), QSize(200, 100));

    window.hide(); // minimised
    QTest::qWait(300);
    QCOMPARE(viewer.end.count(), 0);
    window.show();
    window.paint(Qt::blue);
    QTRY_COMPARE(viewer.at(100, 50), QColor(Qt::blue));

    const ColouredWindow other(u"Other"_s, {0, 0, 9, 9}, Qt::red);
    m_display.setWindows({&other});
    QTRY_COMPARE(viewer.end.count(), 1);
}

void DisplayStreamTest::showsThePointer()
{
    ColouredWindow window(u"Pointed at"_s, {100, 100, 400, 300}, Qt::yellow);
    window.setCursor(Qt::CrossCursor);
    m_display.setWindows({&window});
    const Viewer viewer(window.source());
    const Viewer screen(QGuiApplication::primaryScreen()->name());
    QTRY_COMPARE(viewer.at(200, 150), QColor(Qt::yellow));
    m_display.movePointer(300, 250);
    QTRY_VERIFY(viewer.at(200, 150) != QColor(Qt::yellow));
    QTRY_VERIFY(screen.at(300, 250) != QColor(Qt::yellow));
    QCOMPARE(viewer.at(250, 150), QColor(Qt::yellow));
    m_display.movePointer(1270, 790);
}

void DisplayStreamTest::windowIdsMayBeReused()
{
    xcb_connection_t* program = xcb_connect(nullptr, nullptr);
    const quint32 root = xcb_setup_roots_iterator(xcb_get_setup(program)).data->root;
    const quint32 window = xcb_generate_id(program);
    DisplayPictures display;
    for (int i = 0; i < 2; ++i) {
        xcb_create_window(program, 0, window, root, 0, 0, 200, 100, 0, 0, 0, 0, nullptr);
        xcb_map_window(program, window);
        xcb_flush(program);
        QTRY_COMPARE(display.pictureOfWindow(window).size(), QSize(200, 100));
        xcb_destroy_window(program, window);
        xcb_flush(program);
        QTRY_VERIFY(display.pictureOfWindow(window).isNull());
    }
    xcb_disconnect(program);
}

void DisplayStreamTest::aScreenIsAPartOfTheDesktop()
{
    const ColouredWindow left(u"Left"_s, {0, 0, 640, 800}, Qt::yellow);
    const ColouredWindow right(u"Right"_s, {640, 0, 640, 800}, Qt::red);
    DisplayPictures display;
    QTRY_COMPARE(display.pictureOfScreen({600, 0, 680, 800}).pixelColor(39, 9), QColor(Qt::yellow));
    const QImage seen = display.pictureOfScreen({600, 0, 680, 800});
    QCOMPARE(seen.pixelColor(40, 9), QColor(Qt::red));
    QVERIFY(seen.pixelColor(671, 791) != QColor(Qt::red)); // the pointer
}

void DisplayStreamTest::largePicturesAreScaledDown()
{
    const ColouredWindow window(u"Large"_s, {0, 0, 2400, 1200}, Qt::yellow);
    m_display.setWindows({&window});
    const Viewer viewer(window.source());
    QTRY_COMPARE(viewer.seen.size(), QSize(1920, 960));
}

int main(int argc, char* argv[])
{
    const TestDisplay display;
    const QGuiApplication app(argc, argv);
    DisplayStreamTest test(display);
    return QTest::qExec(&test, argc, argv);
}

#include "display_stream_test.moc"
