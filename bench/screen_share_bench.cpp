#include "await.h"
#include "fakes/caller_at_backend.h"
#include "fakes/test_display.h"
#include "feature/calls/infrastructure/call_screen_share.h"

#include <QGuiApplication>
#include <QScreen>
#include <QTest>
#include <QTextStream>

#include <ctime>

using namespace Qt::StringLiterals;

// Measures the processor time for sharing a screen: a still one, and one with a small moving part.

static void measure(const QString& label, int seconds)
{
    QTest::qWait(3000); // the first pictures take more time
    const auto before = std::clock();
    QTest::qWait(1000 * seconds);
    const double cpuSeconds = double(std::clock() - before) / CLOCKS_PER_SEC;
    QTextStream(stdout) << label << ": " << qRound(100 * cpuSeconds / seconds) << " % of a core\n";
}

int main(int argc, char* argv[])
{
    const TestDisplay display(u"1920x1080"_s);
    const QGuiApplication application(argc, argv);
    LocalBackend backend;
    const auto clock = std::make_shared<SystemClock>();
    const auto meetings = CallerAtBackend::meetings(backend, 1001, clock);
    const auto share = std::make_shared<CallScreenShare>(meetings, clock);
    std::ignore = await(meetings->startMeeting({u"a"_s, InterlocutorType::conference}));
    const ColouredWindow page(u"Page"_s, {0, 0, 1920, 1080}, Qt::white);
    ColouredWindow moving(u"Moving"_s, {100, 100, 400, 300}, Qt::red);

    measure(u"A call without sharing"_s, 5);
    if (!await(share->startScreenShare(QGuiApplication::primaryScreen()->name())))
        qFatal("The screen can't be shared");
    measure(u"A still screen of 1920 x 1080"_s, 10);
    QTimer change;
    QObject::connect(&change, &QTimer::timeout,
        [&, hue = 0]() mutable { moving.paint(QColor::fromHsv(hue = (hue + 7) % 360, 200, 200)); });
    change.start(66);
    measure(u"With a window that changes 15 times a second"_s, 10);
    meetings->leaveMeeting();
}
