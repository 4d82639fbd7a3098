#include "feature/calls/infrastructure/media/sound_devices.h"

#include <pulse/pulseaudio.h>

#include <algorithm>

using namespace std::chrono_literals;

static constexpr auto retryDelay = 1s;
static constexpr SoundKind kinds[]{SoundKind::microphone, SoundKind::speaker};

// IDs of the chosen devices, by SoundKind. Empty: the sound server decides.
static std::array<QString, 2> chosen;

namespace {

class Lock {
public:
    explicit Lock(pa_threaded_mainloop* loop)
        : m_loop(loop)
    {
        pa_threaded_mainloop_lock(loop);
    }
    ~Lock() { pa_threaded_mainloop_unlock(m_loop); }
    Q_DISABLE_COPY_MOVE(Lock)

private:
    pa_threaded_mainloop* m_loop;
};

} // namespace

static void forget(pa_operation* operation)
{
    if (operation)
        pa_operation_unref(operation);
}

// The callbacks run on the loop's thread, which holds the loop's lock while they run.
SoundDevices::SoundDevices()
    : m_loop(pa_threaded_mainloop_new())
{
    m_retryTimer.setSingleShot(true);
    m_retryTimer.setInterval(retryDelay);
    connect(&m_retryTimer, &QTimer::timeout, this, &SoundDevices::connectToServer);
    pa_threaded_mainloop_start(m_loop);
    connectToServer();
}

SoundDevices::~SoundDevices()
{
    pa_threaded_mainloop_stop(m_loop);
    disconnectFromServer();
    pa_threaded_mainloop_free(m_loop);
}

void SoundDevices::connectTo(std::shared_ptr<CallVoices> voices)
{
    const Lock lock(m_loop);
    m_voices.swap(voices);
}

void SoundDevices::disconnectFromServer()
{
    m_serverSides = {};
    if (!m_context)
        return;
    pa_context_set_state_callback(m_context, nullptr, nullptr);
    pa_context_disconnect(m_context);
    pa_context_unref(m_context);
}

// A context can't reconnect after a lost connection, so each attempt needs a new one.
void SoundDevices::connectToServer()
{
    const auto onEvent = [](pa_context*, pa_subscription_event_type_t event, uint32_t, void* self) {
        const int changed = event & PA_SUBSCRIPTION_EVENT_FACILITY_MASK;
        if (changed == PA_SUBSCRIPTION_EVENT_SERVER || changed == PA_SUBSCRIPTION_EVENT_SOURCE
            || changed == PA_SUBSCRIPTION_EVENT_SINK)
            static_cast<SoundDevices*>(self)->refresh();
    };
    const auto onState = [](pa_context* context, void* data) {
        auto* self = static_cast<SoundDevices*>(data);
        const pa_context_state_t state = pa_context_get_state(context);
        if (state == PA_CONTEXT_READY) {
            forget(pa_context_subscribe(context, PA_SUBSCRIPTION_MASK_ALL, nullptr, nullptr));
            self->refresh();
        } else if (!PA_CONTEXT_IS_GOOD(state)) {
            self->m_serverSides = {};
            std::ranges::for_each(kinds, [&](SoundKind kind) { self->publish(kind); });
            QMetaObject::invokeMethod(&self->m_retryTimer, qOverload<>(&QTimer::start));
        }
    };
    const Lock lock(m_loop);
    disconnectFromServer();
    m_context = pa_context_new(pa_threaded_mainloop_get_api(m_loop), "Orvo calls");
    pa_context_set_subscribe_callback(m_context, onEvent, this);
    pa_context_set_state_callback(m_context, onState, this);
    pa_context_connect(m_context, nullptr, PA_CONTEXT_NOAUTOSPAWN, nullptr);
}

static bool isListed(const std::vector<SoundDevice>& devices, const QString& id)
{
    return std::ranges::find(devices, id, &SoundDevice::id) != devices.end();
}

// Called once for each device, and then with `isEnd`.
template <SoundKind kind, class Info>
void SoundDevices::list(pa_context*, const Info* info, int isEnd, void* devices)
{
    auto* self = static_cast<SoundDevices*>(devices);
    ServerSide& side = self->m_serverSides[size_t(kind)];
    if (isEnd)
        return self->setDevices(kind, std::exchange(side.listed, {}));
    if constexpr (kind == SoundKind::microphone) {
        if (info->monitor_of_sink != PA_INVALID_INDEX)
            return; // a speaker's monitor, which records what the speaker plays
    }
    side.listed.push_back({QString::fromUtf8(info->name), QString::fromUtf8(info->description)});
}

void SoundDevices::refresh()
{
    const auto onServer = [](pa_context*, const pa_server_info* info, void* data) {
        auto& sides = static_cast<SoundDevices*>(data)->m_serverSides;
        if (!info)
            return;
        sides[size_t(SoundKind::microphone)].systemDefault
            = QString::fromUtf8(info->default_source_name);
        sides[size_t(SoundKind::speaker)].systemDefault
            = QString::fromUtf8(info->default_sink_name);
    };
    forget(pa_context_get_server_info(m_context, onServer, this));
    forget(pa_context_get_sink_info_list(m_context, list<SoundKind::speaker, pa_sink_info>, this));
    forget(pa_context_get_source_info_list(
        m_context, list<SoundKind::microphone, pa_source_info>, this));
}

// The sound server connects a stream to its last device, or to the system's default. It remembers
// each move for later calls, so a stream is only moved to a chosen device, or away from a speaker's
// monitor. When the default device changes, the server moves even a stream on a chosen device, so
// that stream is moved back.
void SoundDevices::setDevices(SoundKind kind, std::vector<SoundDevice> devices)
{
    ServerSide& side = m_serverSides[size_t(kind)];
    const auto former = std::exchange(side.devices, std::move(devices));
    const bool isDefaultNew
        = std::exchange(side.formerDefault, side.systemDefault) != side.systemDefault;
    QString wanted;
    if (isListed(side.devices, chosen[size_t(kind)]))
        wanted = chosen[size_t(kind)];
    else if (!side.devices.empty() && side.systemDefault.endsWith(u".monitor"))
        wanted = side.devices.front().id;

    if (side.stream && (side.devices.empty() || !side.stream->isOpen()))
        side.stream.reset();
    if (!side.stream && !side.devices.empty())
        side.stream = std::make_unique<SoundStream>(
            m_context, kind, wanted, m_voices, [this, kind] { publish(kind); });
    else if (!wanted.isEmpty()
        && (isDefaultNew || !isListed(former, wanted)
            || !isListed(side.devices, side.stream->device())))
        side.stream->moveTo(wanted);
    publish(kind);
}

void SoundDevices::publish(SoundKind kind)
{
    const ServerSide& side = m_serverSides[size_t(kind)];
    QMetaObject::invokeMethod(
        this,
        [this, kind, next = Side{side.devices, side.stream ? side.stream->device() : QString()}] {
            const bool isFirst
                = kind == SoundKind::microphone && !std::exchange(m_areMicrophonesKnown, true);
            if (std::exchange(m_sides[size_t(kind)], next) != next || isFirst)
                Q_EMIT changed();
        },
        Qt::QueuedConnection);
}

void SoundDevices::choose(SoundKind kind, const QString& id)
{
    const Lock lock(m_loop);
    chosen[size_t(kind)] = id;
    if (const auto& stream = m_serverSides[size_t(kind)].stream)
        stream->moveTo(id);
}
