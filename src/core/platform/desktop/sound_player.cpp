#include "core/platform/desktop/sound_player.h"

#include "core/async/race.h"
#include "core/log/log.h"

#include <QCoreApplication>
#include <QThreadPool>

#include <canberra.h>

using namespace Qt::StringLiterals;

#define ORVO_SOUNDS "/usr/share/sounds/freedesktop/stereo/"

// A sound server that doesn't respond blocks this thread. The pool is never deleted, because its
// destructor would wait for the thread.
static QThreadPool& soundThread()
{
    static auto* const thread = new QThreadPool;
    thread->setMaxThreadCount(1);
    return *thread;
}

// Only used in soundThread(), except for the constructor and the destructor.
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
        const bool wasConnected = m_context;
        int error = start(sound, listener.get());
        if (error != CA_SUCCESS && wasConnected) { // the sound server may have been restarted
            ca_context_destroy(std::exchange(m_context, nullptr));
            error = start(sound, listener.get());
        }
        if (error == CA_SUCCESS)
            std::ignore = listener.release(); // handleFinished() deletes it
        else
            finished(error);
    }

    void stop(Sound sound) const
    {
        if (m_context)
            ca_context_cancel(m_context, static_cast<std::uint32_t>(sound));
    }

private:
    static void handleFinished(ca_context*, std::uint32_t, int error, void* listener)
    {
        const std::unique_ptr<Finished> finished(static_cast<Finished*>(listener));
        (*finished)(error);
    }

    int start(Sound sound, Finished* listener)
    {
        if (!m_context) {
            if (const int error = ca_context_create(&m_context); error != CA_SUCCESS)
                return error;
            // If the sound server is missing, the other drivers would report sounds as played.
            ca_context_set_driver(m_context, "pulse");
            ca_context_change_props(m_context, CA_PROP_APPLICATION_NAME, "Orvo", nullptr);
        }
        ca_proplist* properties = nullptr;
        if (const int error = ca_proplist_create(&properties); error != CA_SUCCESS)
            return error;
        ca_proplist_sets(properties, CA_PROP_MEDIA_FILENAME, fileOf(sound));
        const int error = ca_context_play_full(
            m_context, static_cast<std::uint32_t>(sound), properties, handleFinished, listener);
        ca_proplist_destroy(properties);
        return error;
    }

    static const char* fileOf(Sound sound)
    {
        switch (sound) {
        case Sound::message:
            return ORVO_SOUNDS "message-new-instant.oga";
        case Sound::incomingCall:
            return ORVO_SOUNDS "phone-incoming-call.oga";
        case Sound::dialing:
            return ORVO_SOUNDS "phone-outgoing-calling.oga";
        case Sound::callEnded:
            return ORVO_SOUNDS "phone-outgoing-busy.oga";
        }
        return "";
    }

    ca_context* m_context = nullptr;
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
    m_hasPlayed = true;
    soundThread().start([device = m_device, sound, finished] {
        device->play(sound, [finished](int error) {
            QMetaObject::invokeMethod(
                QCoreApplication::instance(), [finished, error] { finished(hasPlayed(error)); },
                Qt::QueuedConnection);
        });
    });
}

Task<bool> SoundPlayer::play(Sound sound)
{
    const Promise<bool> finished;
    start(sound, [finished](bool isPlayed) { finished.completeOnce(isPlayed); });
    co_return co_await finished;
}

void SoundPlayer::stop(Sound sound)
{
    if (m_hasPlayed)
        soundThread().start([device = m_device, sound] { device->stop(sound); });
}
