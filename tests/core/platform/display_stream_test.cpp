#include "core/platform/capture/display_stream.h"
#include "core/platform/capture/screen_sources.h"
#include "result_of.h"

#include <QGuiApplication>
#include <QPainter>
#include <QProcess>
#include <QRasterWindow>
#include <QSignalSpy>
#include <QTest>

#include <xcb/xcb.h>

using namespace Qt::StringLiterals;

namespace {

class ColouredWindow : public QRasterWindow {
public:
    ColouredWindow(const QString& title, QRect place, QColor colour)
        : m_colour(colour)
    {
        setTitle(title);
        setGeometry(place);
        show();
        std::ignore = QTest::qWaitForWindowExposed(this);
    }

    void paint(QColor colour)
    {
        m_colour = colour;
        update();
    }

    QString source() const { return QString::number(winId()); }

private:
    void paintEvent(QPaintEvent*) override { QPainter(this).fillRect(0, 0, 999, 999, m_colour); }

    QColor m_colour;
};

// What a stream shows.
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

// Windows on a display of their own, without a window manager.
class DisplayStreamTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void init() { xcb_warp_pointer(m_display, 0, root(), 0, 0, 0, 0, 1000, 700); }
    void cleanupTestCase() { xcb_disconnect(m_display); }
    void listsWindowsAndScreens();
    void showsCoveredWindows();
    void stillPicturesComeOnce();
    void followsAWindowToItsEnd();
    void showsThePointer();
    void largeScreensAreMadeSmaller();

private:
    quint32 root() const { return xcb_setup_roots_iterator(xcb_get_setup(m_display)).data->root; }

    // What a window manager tells.
    void setList(const char* name, quint32 window, const char* type, std::vector<quint32> values)
    {
        const auto atom = [this](const char* text) {
            auto* reply = xcb_intern_atom_reply(m_display,
                xcb_intern_atom(m_display, false, quint16(qstrlen(text)), text), nullptr);
            const quint32 number = reply->atom;
            std::free(reply);
            return number;
        };
        if (values.empty())
            values.push_back(atom("_NET_WM_WINDOW_TYPE_DOCK"));
        xcb_change_property(m_display, XCB_PROP_MODE_REPLACE, window, atom(name), atom(type), 32,
            quint32(values.size()), values.data());
        xcb_flush(m_display);
    }
    void setWindows(const std::vector<const QWindow*>& windows)
    {
        std::vector<quint32> ids;
        for (const QWindow* window : windows)
            ids.push_back(quint32(window->winId()));
        setList("_NET_CLIENT_LIST", root(), "WINDOW", ids);
    }

    xcb_connection_t* m_display = xcb_connect(nullptr, nullptr);
};

void DisplayStreamTest::listsWindowsAndScreens()
{
    ColouredWindow yellow(u"Żółte"_s, {100, 100, 400, 300}, Qt::yellow);
    const ColouredWindow panel(u"Panel"_s, {0, 0, 400, 30}, Qt::gray);
    ColouredWindow minimised(u"Minimised"_s, {100, 100, 400, 300}, Qt::red);
    setList("_NET_WM_WINDOW_TYPE", quint32(panel.winId()), "ATOM", {});
    setWindows({&yellow, &panel, &minimised});
    minimised.hide();

    const ScreenSources sources;
    std::vector<ScreenSource> windows;
    QTRY_VERIFY((windows = resultOf(sources.windows())).size() == 1);
    QCOMPARE(windows[0].id, yellow.source());
    QCOMPARE(windows[0].name, u"Żółte"_s);
    QCOMPARE(windows[0].thumbnail.pixelColor(50, 50), QColor(Qt::yellow));

    const auto screens = resultOf(sources.screens());
    QCOMPARE(screens.size(), 1U);
    QCOMPARE(screens[0].thumbnail.pixelColor(100, 100), QColor(Qt::yellow));
}

void DisplayStreamTest::showsCoveredWindows()
{
    const ColouredWindow covered(u"Covered"_s, {100, 100, 400, 300}, Qt::yellow);
    const ColouredWindow above(u"Above"_s, {100, 100, 400, 300}, Qt::red);
    setWindows({&covered, &above});
    const Viewer viewer(covered.source());
    const Viewer screen(QGuiApplication::primaryScreen()->name());
    QTRY_COMPARE(viewer.at(200, 150), QColor(Qt::yellow));
    QCOMPARE(viewer.seen.size(), QSize(400, 300));
    QTRY_COMPARE(screen.at(300, 250), QColor(Qt::red));
}

void DisplayStreamTest::stillPicturesComeOnce()
{
    ColouredWindow window(u"Still"_s, {100, 100, 400, 300}, Qt::yellow);
    setWindows({&window});
    const Viewer viewer(window.source());
    QTRY_COMPARE(viewer.at(200, 150), QColor(Qt::yellow));
    const auto before = viewer.pictures.count();
    QTest::qWait(500);
    QCOMPARE(viewer.pictures.count(), before);
    window.paint(Qt::blue);
    QTRY_COMPARE(viewer.at(200, 150), QColor(Qt::blue));
}

void DisplayStreamTest::followsAWindowToItsEnd()
{
    ColouredWindow window(u"Closing"_s, {100, 100, 400, 300}, Qt::yellow);
    setWindows({&window});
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
    setWindows({&other});
    QTRY_COMPARE(viewer.end.count(), 1);
}

void DisplayStreamTest::showsThePointer()
{
    ColouredWindow window(u"Pointed at"_s, {100, 100, 400, 300}, Qt::yellow);
    window.setCursor(Qt::CrossCursor);
    setWindows({&window});
    const Viewer viewer(window.source());
    const Viewer screen(QGuiApplication::primaryScreen()->name());
    QTRY_COMPARE(viewer.at(200, 150), QColor(Qt::yellow));
    xcb_warp_pointer(m_display, 0, root(), 0, 0, 0, 0, 300, 250);
    xcb_flush(m_display);
    QTRY_VERIFY(viewer.at(200, 150) != QColor(Qt::yellow));
    QTRY_VERIFY(screen.at(300, 250) != QColor(Qt::yellow));
    QCOMPARE(viewer.at(250, 150), QColor(Qt::yellow));
}

void DisplayStreamTest::largeScreensAreMadeSmaller()
{
    const ColouredWindow window(u"Large"_s, {0, 0, 2400, 1200}, Qt::yellow);
    setWindows({&window});
    const Viewer viewer(window.source());
    QTRY_COMPARE(viewer.seen.size(), QSize(1920, 960));
}

int main(int argc, char* argv[])
{
    QProcess display;
    display.start(u"Xvfb"_s, {u"-displayfd"_s, u"1"_s, u"-screen"_s, u"0"_s, u"1280x800x24"_s});
    display.waitForReadyRead();
    qputenv("DISPLAY", ':' + display.readLine().trimmed());
    qputenv("QT_QPA_PLATFORM", "xcb");
    qunsetenv("WAYLAND_DISPLAY");
    int failures = 0;
    {
        const QGuiApplication app(argc, argv);
        DisplayStreamTest test;
        failures = QTest::qExec(&test, argc, argv);
    }
    display.terminate();
    display.waitForFinished();
    return failures;
}

#include "display_stream_test.moc"
