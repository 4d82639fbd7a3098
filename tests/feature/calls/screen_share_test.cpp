#include "await.h"
#include "fakes/caller_at_backend.h"
#include "fakes/test_display.h"
#include "feature/calls/infrastructure/call_screen_share.h"

#include <QGuiApplication>
#include <QTest>

using namespace Qt::StringLiterals;

// One participant shares a window, and another one watches it.
class ScreenShareTest : public QObject {
    Q_OBJECT

public:
    explicit ScreenShareTest(const TestDisplay& display)
        : m_display(display)
    {
    }

private Q_SLOTS:
    void init();
    void cleanup();
    void theOthersSeeChanges();
    void closingTheWindowEndsTheSharing();
    void aMissingWindowCantBeShared();
    void theEndOfTheCallCancelsTheSharing();
    void hangingUpWhileSharingDoesNotCrash();

private:
    // Waits until the viewer sees this colour.
    bool sees(QColor colour);

    const TestDisplay& m_display;
    LocalBackend m_backend;
    std::shared_ptr<Clock> m_clock = std::make_shared<SystemClock>();
    std::shared_ptr<CallRooms> m_rooms = CallerAtBackend::rooms(m_backend);
    std::shared_ptr<MeetingService> m_meetings;
    std::shared_ptr<CallScreenShare> m_share;
    std::shared_ptr<CallRoom> m_viewer;
};

void ScreenShareTest::init()
{
    m_meetings = CallerAtBackend::meetings(m_backend, 1001, m_clock);
    m_share = std::make_shared<CallScreenShare>(m_meetings, m_clock);
    QVERIFY(await(m_meetings->startMeeting({u"a"_s, InterlocutorType::conference})));
    m_viewer = *await(m_rooms->join(m_backend.admissionTo(u"a"_s, 1002)));
}

void ScreenShareTest::cleanup()
{
    m_viewer.reset();
    m_meetings->leaveMeeting();
    m_share.reset();
}

bool ScreenShareTest::sees(QColor colour)
{
    bool isSeen = false;
    QString track;
    Subscription pictures;
    return waitUntil([&] {
        const auto& others = m_viewer->people.value().others;
        const auto* screen = others.empty() ? nullptr : others[0].live(CallSource::screen);
        if (screen && screen->id != track) {
            track = screen->id;
            pictures = m_viewer->followPictures(track, {640, 360}, [&](const CallPicture& picture) {
                const QColor seen = picture.picture.pixelColor(99, 99);
                isSeen = std::abs(seen.red() - colour.red()) < 30
                    && std::abs(seen.blue() - colour.blue()) < 30;
            });
        }
        return isSeen;
    });
}

void ScreenShareTest::theOthersSeeChanges()
{
    ColouredWindow window(u"Shared"_s, {100, 100, 400, 300}, Qt::red);
    const ColouredWindow other(u"Other"_s, {500, 100, 400, 300}, Qt::blue);
    m_display.setWindows({&window, &other});
    QVERIFY(await(m_share->startScreenShare(window.source())));
    QVERIFY(sees(Qt::red));
    // A viewer who joins later also gets the picture, although it doesn't change.
    QVERIFY(sees(Qt::red));
    window.paint(Qt::blue);
    QVERIFY(sees(Qt::blue));
    window.paint(Qt::red);
    QVERIFY(sees(Qt::red));

    QVERIFY(await(m_share->startScreenShare(other.source())));
    QVERIFY(sees(Qt::blue));
    QCOMPARE(m_viewer->people.value().others[0].tracks.size(), 1U);
    m_share->stopScreenShare();
    QTRY_VERIFY(!m_viewer->people.value().others[0].live(CallSource::screen));
}

void ScreenShareTest::closingTheWindowEndsTheSharing()
{
    const ColouredWindow window(u"Closing"_s, {100, 100, 400, 300}, Qt::red);
    m_display.setWindows({&window});
    QVERIFY(await(m_share->startScreenShare(window.source())));
    QVERIFY(sees(Qt::red));
    m_display.setWindows({});
    QTRY_VERIFY(!m_viewer->people.value().others[0].live(CallSource::screen));
}

// The earlier window stays shared.
void ScreenShareTest::aMissingWindowCantBeShared()
{
    const ColouredWindow window(u"Shared"_s, {100, 100, 400, 300}, Qt::red);
    m_display.setWindows({&window});
    QVERIFY(await(m_share->startScreenShare(window.source())));
    const auto result = await(m_share->startScreenShare(u"12345"_s));
    QVERIFY(!result && result.error().as<ScreenShareFailure>());
    QVERIFY(sees(Qt::red));
}

void ScreenShareTest::theEndOfTheCallCancelsTheSharing()
{
    ColouredWindow window(u"Minimised"_s, {100, 100, 400, 300}, Qt::red);
    m_display.setWindows({&window});
    window.hide(); // so that there is no first picture
    auto start = m_share->startScreenShare(window.source());
    m_meetings->leaveMeeting();
    QVERIFY(start.await_ready());
    const ApiResult<> result = start.await_resume();
    QVERIFY(!result && result.error().as<ScreenShareCancelled>());
    QVERIFY(!await(m_share->startScreenShare(window.source())));
}

void ScreenShareTest::hangingUpWhileSharingDoesNotCrash()
{
    ColouredWindow window(u"Moving"_s, {100, 100, 400, 300}, Qt::red);
    m_display.setWindows({&window});
    QVERIFY(await(m_share->startScreenShare(window.source())));
    QTimer change;
    connect(&change, &QTimer::timeout, this,
        [&, hue = 0]() mutable { window.paint(QColor::fromHsv(hue = (hue + 7) % 360, 99, 99)); });
    change.start(10);
    // Without a connection, sharing can still start: the viewer would see the window after the
    // reconnection.
    m_backend.stop();
    m_share->stopScreenShare();
    QVERIFY(await(m_share->startScreenShare(window.source())));
    m_meetings->leaveMeeting();
    QTest::qWait(200); // a picture may still be pending
    m_backend.start();
}

int main(int argc, char* argv[])
{
    const TestDisplay display;
    const QGuiApplication app(argc, argv);
    ScreenShareTest test(display);
    return QTest::qExec(&test, argc, argv);
}

#include "screen_share_test.moc"
