/*
 * Signs in to a local back end, starts a meeting and repeats one measurement after each growth of
 * the call. measure() keeps the event loop running and compares the processor time of this process
 * with the time that passed. The guests live in processes of their own, so their work isn't in the
 * figures. invite() returns once the room lists everybody asked so far, so a measurement begins
 * with the full number of people.
 */
#include "app/router/app_router.h"
#include "core/di/service_container.h"
#include "feature/calls/domain/meeting_service.h"
#include "load.h"
#include "local_backend.h"

#include <QTextStream>

#include <sys/resource.h>

using namespace Qt::StringLiterals;

// Measures the whole program while it shows a call in a window of 1280 x 720 pixels, usually
// without a graphics card. At first the user is alone, then there are 16 and then 100 participants.

static double workedSeconds()
{
    rusage used{};
    getrusage(RUSAGE_SELF, &used);
    return double(used.ru_utime.tv_sec + used.ru_stime.tv_sec)
        + double(used.ru_utime.tv_usec + used.ru_stime.tv_usec) / 1e6;
}

// Prints how many processor cores the program uses, and how long its event loop is blocked.
static void measure(const QString& what)
{
    // These three seconds stay out of the figures, so that work caused by the change just before
    // mostly doesn't count.
    QTest::qWait(3000);
    QElapsedTimer sinceLast;
    std::vector<double> waits;
    QTimer timer;
    // An entry is the time since the previous timeout: about 1 ms while the loop is free, about 80
    // ms if one event handler held it that long.
    QObject::connect(&timer, &QTimer::timeout, [&] {
        waits.push_back(double(sinceLast.nsecsElapsed()) / 1e6);
        sinceLast.start();
    });
    sinceLast.start();
    timer.start(1);
    QElapsedTimer time;
    time.start();
    const double before = workedSeconds();
    QTest::qWait(10'000);
    // elapsed() is in milliseconds: 15 s of work within 10,000 ms gives 15 / 10,000 * 1000 = 1.5
    // cores.
    const double cores = (workedSeconds() - before) / double(time.elapsed()) * 1000;
    std::ranges::sort(waits);
    // Of 10,000 sorted waits, this prints entry 9,990, which at most nine others exceed.
    QTextStream(stdout) << what << ": " << QString::number(cores, 'f', 2)
                        << " cores; the window answers within "
                        << QString::number(waits[waits.size() * 999 / 1000], 'f', 0) << " ms, once "
                        << QString::number(waits.back(), 'f', 0) << " ms\n";
}

int main()
{
    LocalBackend backend;
    qputenv("ORVO_TEST_BACKEND", backend.address().toLocal8Bit());
    qputenv("ORVO_TEST_CA", backend.certificateFile().toLocal8Bit());
    qputenv("LANG", "en_GB.UTF-8");
    std::ignore = std::freopen("/dev/null", "w", stderr); // the program's log
    ProgramUnderTest program;
    program.run({}, [&](ProgramUnderTest& running) {
        signIn(running);
        running.shows(u"Your menu"_s);
        QAccessible::setActive(false);
        running.window()->resize(1280, 720);
        const auto meetings = services().resolve<MeetingService>();
        std::ignore = meetings->startMeeting({u"67890"_s, InterlocutorType::user});
        while (!meetings->activeMeeting.value())
            QTest::qWait(10);
        const ActiveMeeting call = *meetings->activeMeeting.value();
        services().resolve<AppRouter>()->push(
            u"videoConference"_s, {{u"id"_s, u"67890"_s}, {u"type"_s, 1}});
        measure(u"Alone in a call"_s);

        std::array<QProcess, 2> guests;
        size_t count = 0;
        // count runs on over both calls, so user numbers don't repeat: 50,000 to 50,014 first,
        // then 50,015 to 50,098.
        const auto invite = [&](QProcess& process, int number) {
            QStringList tokens{backend.address()};
            for (int i = 0; i < number; ++i)
                tokens.append(backend.admissionTo(call.meeting.meetingId, int(50'000 + count++)));
            process.start(QStringLiteral(CALL_GUESTS), tokens);
            while (call.room->people.value().others.size() < count)
                QTest::qWait(100);
        };
        invite(guests[0], 15);
        int pictures = 0;
        std::vector<Subscription> counts;
        for (const CallParticipant& other : call.room->people.value().others) {
            if (const CallTrack* camera = other.live(CallSource::camera))
                counts.push_back(call.room->followPictures(
                    camera->id, {320, 180}, [&](const CallPicture&) { ++pictures; }));
        }
        measure(u"16 people, 15 with cameras"_s);
        // measure() takes 13 s, 3 before it counts and 10 after: 2,925 pictures would be 225 a
        // second, 15 from each of 15 guests.
        QTextStream(stdout) << "They sent " << pictures / 13 << " pictures a second\n";
        counts.clear();
        invite(guests[1], 84);
        measure(u"84 more with cameras"_s);
        for (QProcess& process : guests) {
            process.kill();
            process.waitForFinished();
        }
    });
}
