#include "await.h"
#include "fakes/caller_at_backend.h"
#include "fakes/test_display.h"
#include "feature/calls/infrastructure/call_screen_share.h"

#include <QGuiApplication>
#include <QTest>

using namespace Qt::StringLiterals;

// One person shares, another one looks.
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
    void theOthersSeeWhatMoves();
    void aClosedWindowEndsIt();
    void whatIsGoneCantBeShared();
    void theEndOfTheCallEndsIt();
    void hangingUpEndsIt();

private:
    // The colour of the other's screen, as soon as it is this one.
    bool sees(QColor colour);

    const TestDisplay& m_display;
    LocalBackend m_backend;
    std::shared_ptr<Clock> m_clock = std::make_shared<SystemClock>();
    std::shared_ptr<CallRooms> m_rooms = CallerAtBackend::rooms(m_backend);
    std::shared_ptr<MeetingService> m_meetings;
    std::shared_ptr<CallScreenShare> m_share;
    std::shared_ptr<CallRoom> m_looker;
};

void ScreenShareTest::init()
{
    m_meetings = CallerAtBackend::meetings(m_backend, 1001, m_clock);
    m_share = std::make_shared<CallScreenShare>(m_meetings, m_clock);
    QVERIFY(await(m_meetings->startMeeting({u"a"_s, InterlocutorType::conference})));
    m_looker = *await(m_rooms->join(m_backend.admissionTo(u"a"_s, 1002)));
}

void ScreenShareTest::cleanup()
{
    m_looker.reset();
    m_meetings->leaveMeeting();
    m_share.reset();
}

bool ScreenShareTest::sees(QColor colour)
{
    bool isSeen = false;
    QString track;
    Subscription pictures;
    return QTest::qWaitFor(
        [&] {
            const auto& others = m_looker->people.value().others;
            const auto* screen = others.empty() ? nullptr : others[0].live(CallSource::screen);
            if (screen && screen->id != track) {
                track = screen->id;
                pictures
                    = m_looker->followPictures(track, {640, 360}, [&](const CallPicture& picture) {
                          const QColor seen = picture.picture.pixelColor(99, 99);
                          isSeen = std::abs(seen.red() - colour.red()) < 30
                              && std::abs(seen.blue() - colour.blue()) < 30;
                      });
            }
            return isSeen;
        },
        20'000);
}

void ScreenShareTest::theOthersSeeWhatMoves()
{
    ColouredWindow window(u"Shared"_s, {100, 100, 400, 300}, Qt::red);
    const ColouredWindow other(u"Other"_s, {500, 100, 400, 300}, Qt::blue);
    m_display.setWindows({&window, &other});
    QVERIFY(await(m_share->startScreenShare(window.source())));
    QVERIFY(sees(Qt::red));
    // Who comes to look later sees a still picture too.
    QVERIFY(sees(Qt::red));
    window.paint(Qt::blue);
    QVERIFY(sees(Qt::blue));
    window.paint(Qt::red);
    QVERIFY(sees(Qt::red));

    QVERIFY(await(m_share->startScreenShare(other.source())));
    QVERIFY(sees(Qt::blue));
    QCOMPARE(m_looker->people.value().others[0].tracks.size(), 1U);
    m_share->stopScreenShare();
    QTRY_VERIFY(!m_looker->people.value().others[0].live(CallSource::screen));
}

void ScreenShareTest::aClosedWindowEndsIt()
{
    const ColouredWindow window(u"Closing"_s, {100, 100, 400, 300}, Qt::red);
    m_display.setWindows({&window});
    QVERIFY(await(m_share->startScreenShare(window.source())));
    QVERIFY(sees(Qt::red));
    m_display.setWindows({});
    QTRY_VERIFY(!m_looker->people.value().others[0].live(CallSource::screen));
}

// What is shown already stays.
void ScreenShareTest::whatIsGoneCantBeShared()
{
    const ColouredWindow window(u"Shared"_s, {100, 100, 400, 300}, Qt::red);
    m_display.setWindows({&window});
    QVERIFY(await(m_share->startScreenShare(window.source())));
    const auto result = await(m_share->startScreenShare(u"12345"_s));
    QVERIFY(!result && result.error().as<ScreenShareFailure>());
    QVERIFY(sees(Qt::red));
}

void ScreenShareTest::theEndOfTheCallEndsIt()
{
    ColouredWindow window(u"Minimised"_s, {100, 100, 400, 300}, Qt::red);
    m_display.setWindows({&window});
    window.hide(); // so that there is no first picture
    auto start = m_share->startScreenShare(window.source());
    m_meetings->leaveMeeting();
    QVERIFY(start.await_ready());
    const ApiResult<> result = start.await_resume();
    QVERIFY(!result && result.error().as<ScreenShareGivenUp>());
    QVERIFY(!await(m_share->startScreenShare(window.source())));
}

void ScreenShareTest::hangingUpEndsIt()
{
    ColouredWindow window(u"Moving"_s, {100, 100, 400, 300}, Qt::red);
    m_display.setWindows({&window});
    QVERIFY(await(m_share->startScreenShare(window.source())));
    QTimer change;
    connect(&change, &QTimer::timeout, this,
        [&, hue = 0]() mutable { window.paint(QColor::fromHsv(hue = (hue + 7) % 360, 99, 99)); });
    change.start(10);
    m_backend.stop(); // the others would see it when the call is back
    m_share->stopScreenShare();
    QVERIFY(await(m_share->startScreenShare(window.source())));
    m_meetings->leaveMeeting();
    QTest::qWait(200); // a picture may be on its way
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
