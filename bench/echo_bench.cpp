#include "await.h"
#include "fakes/caller_at_backend.h"
#include "fakes/sound_server.h"
#include "feature/calls/infrastructure/call_devices.h"

#include <QElapsedTimer>
#include <QTextStream>
#include <QTimer>

#include <cmath>
#include <random>

using namespace Qt::StringLiterals;

// Measures how loudly the other participant hears their own voice in each call of a session, if the
// user's microphone records the user's loudspeaker.

static double energyOf(const SoundFrame& frame)
{
    return std::transform_reduce(frame.begin(), frame.end(), 0.0, std::plus(),
        [](double sample) { return sample * sample; });
}

// The other participant, who speaks in syllables of noise, without a sound server.
class Talker : public QObject {
public:
    explicit Talker(std::shared_ptr<CallRoom> room)
        : m_room(std::move(room))
    {
        m_room->setMicrophoneOn(true);
        connect(&m_timer, &QTimer::timeout, this, [this] {
            while (m_frames * 10 < m_time.elapsed())
                talk();
        });
        m_time.start();
        m_timer.start(5);
    }

    // The loudness of the echo in decibels, compared with the voice, since the last call.
    double echo() { return 10 * std::log10(std::exchange(m_heard, 1) / std::exchange(m_said, 1)); }

private:
    void talk()
    {
        SoundFrame frame{};
        if (++m_frames % 25 < 16) { // four syllables a second
            for (auto& sample : frame) {
                m_sample = 0.9 * m_sample + m_noise(m_random);
                sample = std::int16_t(m_sample);
            }
        }
        m_said += energyOf(frame);
        m_room->voices()->say(frame);
        m_heard += energyOf(m_room->voices()->hear());
    }

    std::shared_ptr<CallRoom> m_room;
    QTimer m_timer;
    QElapsedTimer m_time;
    qint64 m_frames = 0;
    std::minstd_rand m_random;
    std::normal_distribution<> m_noise{0, 1500};
    double m_sample = 0;
    double m_said = 1;
    double m_heard = 1;
};

// Connects the loudspeaker to a new microphone.
static void plugMicrophone()
{
    for (const QString& module : {u"module-null-sink sink_name=air"_s,
             u"module-loopback source=null.monitor sink=air latency_msec=20 adjust_time=0"_s,
             u"module-remap-source source_name=microphone master=air.monitor"_s})
        SoundServer::control(QStringList(u"load-module"_s) + module.split(u' '));
    SoundServer::control({u"set-default-sink"_s, u"null"_s});
    SoundServer::control({u"set-default-source"_s, u"microphone"_s});
}

int main(int argc, char* argv[])
{
    const QCoreApplication application(argc, argv);
    const QTemporaryDir folder;
    const SoundServer sounds(folder);
    plugMicrophone();
    LocalBackend backend;
    const auto meetings = CallerAtBackend::meetings(backend, 1001, std::make_shared<SystemClock>());
    const CallDevices devices(meetings);
    for (int call = 1; call <= 4; ++call) {
        const QString name = QString::number(call);
        std::ignore = await(meetings->startMeeting({name, InterlocutorType::conference}));
        const auto room
            = await(CallerAtBackend::rooms(backend)->join(backend.admissionTo(name, 1002)));
        Talker talker(*room);
        QTest::qWait(3000);
        const double first = talker.echo();
        QTest::qWait(3000);
        QTextStream(stdout) << "Call " << call << ": echo of " << qRound(first)
                            << " dB in the first 3 s, then " << qRound(talker.echo()) << " dB\n";
        meetings->leaveMeeting();
    }
}
