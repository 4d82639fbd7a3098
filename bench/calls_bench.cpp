/*
 * The same executable plays both sides. With an address and a token as arguments it joins as the
 * other participant and sends camera pictures until it is killed; without them it starts the back
 * end, then itself as that second process, and measures. In measure(), Caller joins and sends,
 * Viewer counts the pictures that arrive, and LongestWait watches the event loop. Processor time
 * and memory are those of the measuring process alone.
 */
#include "await.h"
#include "fakes/caller_at_backend.h"
#include "feature/calls/infrastructure/call_devices.h"
#include "timing.h"

#include <QFile>
#include <QTest>

using namespace Qt::StringLiterals;

// Measures a call of two participants who send each other video of 1280 x 720 pixels: how soon the
// picture appears, and how much processor time and memory the call takes. The other participant is
// a second process of this program.

static constexpr int seconds = 10;

// Measures how long the event loop was blocked.
class LongestWait : public QObject {
public:
    LongestWait()
    {
        m_sinceLast.start();
        startTimer(1, Qt::PreciseTimer);
    }

    double milliseconds = 0;

protected:
    void timerEvent(QTimerEvent* /*event*/) override
    {
        // The 1 ms of the timer itself is included, so a free loop gives about 1 and not 0.
        milliseconds = std::max(milliseconds, double(m_sinceLast.nsecsElapsed()) / 1e6);
        m_sinceLast.start();
    }

private:
    QElapsedTimer m_sinceLast;
};

static double megabytes()
{
    // The second field is the resident memory in pages, here taken as 4096 bytes: 25,000 pages are
    // 102.4 MB. If the file can't be read, the result is 0.
    QFile memory(u"/proc/self/statm"_s);
    std::ignore = memory.open(QFile::ReadOnly);
    return memory.readAll().split(' ').value(1).toDouble() * 4096 / 1e6;
}

struct Caller {
    Caller(LocalBackend& backend, int number)
        : meetings(CallerAtBackend::meetings(backend, number, std::make_shared<SystemClock>()))
        , devices(meetings)
    {
    }

    // Joins the call and switches the camera on.
    void call()
    {
        // The result is ignored because activeMeeting shows whether the call exists. The camera is
        // switched on only if it does.
        std::ignore = await(meetings->startMeeting({u"a"_s, InterlocutorType::conference}));
        if (!meetings->activeMeeting.value() || !devices.setCameraEnabled(true))
            qFatal("The call can't be started");
    }

    const CallTrack* otherCamera() const
    {
        // Needs a call that has been joined. Null means that nobody else is there yet, or that the
        // first other participant has no live camera.
        const auto& others = meetings->activeMeeting.value()->room->people.value().others;
        return others.empty() ? nullptr : others[0].live(CallSource::camera);
    }

    // Has to stay above devices: members are initialised in the order of their declaration, and
    // devices is built from meetings.
    std::shared_ptr<MeetingService> meetings;
    CallDevices devices;
};

// Receives the pictures of the other participant.
struct Viewer {
    explicit Viewer(const Caller& caller)
    {
        std::ignore = QTest::qWaitFor([&] { return caller.otherCamera() != nullptr; }, 20'000);
        pictures = caller.meetings->activeMeeting.value()->room->followPictures(
            caller.otherCamera()->id, {1280, 720}, [this](const CallPicture&) { ++count; });
    }

    // Declared before the subscription, so it outlives the callback that raises it. That callback
    // holds this, so a Viewer mustn't be copied or moved.
    int count = 0;
    Subscription pictures;
};

static void measure(LocalBackend& backend)
{
    Caller caller(backend, 1001);
    const double before = megabytes();
    LongestWait wait;
    QElapsedTimer timer;
    timer.start();
    caller.call();
    print(u"To join the first call"_s, double(timer.elapsed()));
    Viewer viewer(caller);
    // The timer isn't restarted, so this figure includes the time to join.
    std::ignore = QTest::qWaitFor([&] { return viewer.count > 0; }, 20'000);
    print(u"Until the other one shows"_s, double(timer.elapsed()));
    print(u"Longest wait of the window meanwhile"_s, wait.milliseconds);

    QTest::qWait(3000); // the first pictures take more time
    wait.milliseconds = 0;
    viewer.count = 0;
    // std::clock() adds up the processor time of all threads: 2.5 s of work in 10 s is printed as
    // 25 % of a core.
    const auto start = std::clock();
    QTest::qWait(1000 * seconds);
    const double worked = double(std::clock() - start) / CLOCKS_PER_SEC;
    print(u"Longest wait during the call"_s, wait.milliseconds);
    QTextStream(stdout) << "The call: " << qRound(100 * worked / seconds) << " % of a core, "
                        << qRound(megabytes() - before) << " MB, " << viewer.count / seconds
                        << " pictures a second\n";
}

int main(int argc, char* argv[])
{
    const QCoreApplication application(argc, argv);
    // Both processes pass here, before either creates a camera, so both send the moving test
    // picture.
    qputenv("TEST_CAMERA", "videotestsrc is-live=true pattern=ball");
    if (argc > 1) {
        const auto room = await(
            MediaCallRooms(QString::fromLocal8Bit(argv[1])).join(QString::fromLocal8Bit(argv[2])));
        (*room)->setPicturesOn(CallSource::camera, true, {1280, 720});
        Camera camera;
        QObject::connect(&camera, &Camera::pictureTaken, &camera,
            [&](const QImage& picture) { (*room)->showPicture(CallSource::camera, picture); });
        camera.start({}, {1280, 720});
        return QCoreApplication::exec();
    }
    LocalBackend backend;
    QProcess other;
    other.start(QCoreApplication::applicationFilePath(),
        {u"ws://%1/calls"_s.arg(backend.address()), backend.admissionTo(u"a"_s, 1002)});
    QTest::qWait(3000);
    measure(backend);
    other.kill();
    other.waitForFinished();
}
