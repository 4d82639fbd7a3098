#include "core/platform/desktop/sound_player.h"

#include "core/async/race.h"
#include "core/log/log.h"

#include <QCoreApplication>
#include <QFile>
#include <QThreadPool>

#include <array>
#include <canberra.h>
#include <sys/mman.h>

using namespace Qt::StringLiterals;

// A sound server that doesn't answer holds this thread, and nobody waits for its end.
static QThreadPool& soundThread()
{
    static auto* const thread = new QThreadPool;
    thread->setMaxThreadCount(1);
    return *thread;
}

// The library plays files only. This one needs no disk.
static QByteArray inMemory(const QString& resource)
{
    QFile sound(resource);
    QFile memory;
    const int descriptor = memfd_create("sound", MFD_CLOEXEC);
    const bool isCopied = descriptor >= 0 && sound.open(QFile::ReadOnly)
        && memory.open(descriptor, QFile::WriteOnly)
        && memory.write(sound.readAll()) == sound.size();
    return isCopied ? "/proc/self/fd/" + QByteArray::number(descriptor) : QByteArray();
}

// Everything but its construction and its end happens on the sounds' thread.
class SoundPlayer::Device {
public:
    using Finished = std::function<void(int error)>;

    Device() = default;
    ~Device()
    {
        if (m_context)
            ca_context_destroy(m_context);
    }
    Q_DISABLE_COPY_MOVE(Device)

    void play(Sound sound, const Finished& finished)
    {
        stop(sound);
        auto listener = std::make_unique<Finished>(finished);
        if (const int error = start(sound, listener.get()); error == CA_SUCCESS)
            std::ignore = listener.release(); // it gets its answer
        else
            finished(error);
    }

    void stop(Sound sound) const
    {
        if (m_context)
            ca_context_cancel(m_context, static_cast<std::uint32_t>(sound));
    }

private:
    static void answer(ca_context*, std::uint32_t, int error, void* listener)
    {
        const std::unique_ptr<Finished> finished(static_cast<Finished*>(listener));
        (*finished)(error);
    }

    int start(Sound sound, Finished* listener)
    {
        if (!m_context) {
            if (const int error = ca_context_create(&m_context); error != CA_SUCCESS)
                return error;
            // Where this one is missing, others would say that they have played.
            ca_context_set_driver(m_context, "pulse");
            ca_context_change_props(m_context, CA_PROP_APPLICATION_NAME, "Orvo", nullptr);
        }
        ca_proplist* properties = nullptr;
        if (const int error = ca_proplist_create(&properties); error != CA_SUCCESS)
            return error;
        ca_proplist_sets(properties, CA_PROP_MEDIA_FILENAME, pathOf(sound).constData());
        const int error = ca_context_play_full(
            m_context, static_cast<std::uint32_t>(sound), properties, answer, listener);
        ca_proplist_destroy(properties);
        return error;
    }

    const QByteArray& pathOf(Sound sound)
    {
        static constexpr std::array names{"message", "avcall", "dialing", "avcallend"};
        const auto place = static_cast<std::size_t>(sound);
        if (m_paths[place].isEmpty())
            m_paths[place]
                = inMemory(u":/assets/audio/%1.wav"_s.arg(QLatin1StringView(names[place])));
        return m_paths[place];
    }

    ca_context* m_context = nullptr;
    std::array<QByteArray, 4> m_paths;
};

SoundPlayer::SoundPlayer()
    : m_device(std::make_shared<Device>())
{
}

static bool hasPlayed(int error)
{
    static bool isLogged = false;
    if (error != CA_SUCCESS && error != CA_ERROR_CANCELED && !std::exchange(isLogged, true))
        logWarning(u"Sounds can't be played: "_s + QString::fromLocal8Bit(ca_strerror(error)));
    return error == CA_SUCCESS;
}

void SoundPlayer::start(Sound sound, const std::function<void(bool)>& finished)
{
    m_isUsed = true;
    soundThread().start([device = m_device, sound, finished] {
        device->play(sound, [finished](int error) {
            QMetaObject::invokeMethod(
                qApp, [finished, error] { finished(hasPlayed(error)); }, Qt::QueuedConnection);
        });
    });
}

Task<bool> SoundPlayer::play(Sound sound)
{
    const OnceCompleter<bool> finished;
    start(sound, [finished](bool isPlayed) { finished.completeOnce(isPlayed); });
    co_return co_await finished;
}

void SoundPlayer::stop(Sound sound)
{
    if (m_isUsed)
        soundThread().start([device = m_device, sound] { device->stop(sound); });
}
