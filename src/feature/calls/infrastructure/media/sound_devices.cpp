#include "feature/calls/infrastructure/media/sound_devices.h"

#include <pulse/pulseaudio.h>

#include <algorithm>
#include <unistd.h>

using namespace std::chrono_literals;

static constexpr auto untilNextTry = 1s;

static void forget(pa_operation* operation)
{
    if (operation)
        pa_operation_unref(operation);
}

// The sound server's answers come on a thread of its own, which holds the loop's lock meanwhile.
SoundDevices::SoundDevices()
    : m_loop(pa_threaded_mainloop_new())
{
    m_nextTry.setSingleShot(true);
    m_nextTry.setInterval(untilNextTry);
    connect(&m_nextTry, &QTimer::timeout, this, &SoundDevices::connectToServer);
    pa_threaded_mainloop_start(m_loop);
    connectToServer();
}

SoundDevices::~SoundDevices()
{
    pa_threaded_mainloop_stop(m_loop);
    disconnectFromServer();
    pa_threaded_mainloop_free(m_loop);
}

void SoundDevices::disconnectFromServer()
{
    if (!m_context)
        return;
    pa_context_set_state_callback(m_context, nullptr, nullptr);
    pa_context_disconnect(m_context);
    pa_context_unref(m_context);
}

// A lost connection never comes back by itself.
void SoundDevices::connectToServer()
{
    const auto onEvent = [](pa_context*, pa_subscription_event_type_t event, uint32_t, void* self) {
        const auto source = event & PA_SUBSCRIPTION_EVENT_FACILITY_MASK;
        const bool isStream = source == PA_SUBSCRIPTION_EVENT_SINK_INPUT
            || source == PA_SUBSCRIPTION_EVENT_SOURCE_OUTPUT;
        if (!isStream)
            static_cast<SoundDevices*>(self)->refresh();
        // The chosen device may be back, too.
        if ((event & PA_SUBSCRIPTION_EVENT_TYPE_MASK) == PA_SUBSCRIPTION_EVENT_NEW)
            static_cast<SoundDevices*>(self)->moveStreams();
    };
    const auto onState = [](pa_context* context, void* data) {
        auto* self = static_cast<SoundDevices*>(data);
        const pa_context_state_t state = pa_context_get_state(context);
        if (!PA_CONTEXT_IS_GOOD(state))
            self->loseAll();
        if (state != PA_CONTEXT_READY)
            return;
        forget(pa_context_subscribe(context, PA_SUBSCRIPTION_MASK_ALL, nullptr, nullptr));
        self->refresh();
        self->lookForCall();
    };
    pa_threaded_mainloop_lock(m_loop);
    disconnectFromServer();
    for (Side& side : m_sides)
        side.listed.clear();
    m_context = pa_context_new(pa_threaded_mainloop_get_api(m_loop), "Call devices");
    pa_context_set_subscribe_callback(m_context, onEvent, this);
    pa_context_set_state_callback(m_context, onState, this);
    pa_context_connect(m_context, nullptr, PA_CONTEXT_NOAUTOSPAWN, nullptr);
    pa_threaded_mainloop_unlock(m_loop);
}

static bool isListed(const std::vector<SoundDevice>& devices, const QString& id)
{
    return std::ranges::find(devices, id, &SoundDevice::id) != devices.end();
}

QString SoundDevices::current(SoundKind kind) const
{
    const Side& side = of(kind);
    for (const QString& id : {side.chosen, side.systemDefault}) {
        if (isListed(side.devices, id))
            return id;
    }
    return side.devices.empty() ? QString() : side.devices.front().id;
}

// The sound server tells its devices one by one, and then that there are no more.
template <SoundKind kind, class Info>
void SoundDevices::list(pa_context*, const Info* info, int isEnd, void* devices)
{
    auto* self = static_cast<SoundDevices*>(devices);
    auto& listed = self->of(kind).listed;
    if (isEnd) {
        QMetaObject::invokeMethod(
            self, [self, all = std::exchange(listed, {})] { self->setDevices(kind, all); },
            Qt::QueuedConnection);
        return;
    }
    if constexpr (kind == SoundKind::microphone) {
        if (info->monitor_of_sink != PA_INVALID_INDEX)
            return; // what a speaker plays
    }
    listed.push_back({QString::fromUtf8(info->name), QString::fromUtf8(info->description)});
}

void SoundDevices::setDevices(SoundKind kind, const std::vector<SoundDevice>& devices)
{
    const bool isFirst
        = kind == SoundKind::microphone && !std::exchange(m_areMicrophonesKnown, true);
    if (std::exchange(of(kind).devices, devices) != devices || isFirst)
        update();
}

// Streams go to the system's default by themselves.
void SoundDevices::update()
{
    pa_threaded_mainloop_lock(m_loop);
    for (const SoundKind kind : {SoundKind::microphone, SoundKind::speaker}) {
        Side& side = of(kind);
        const QString used = current(kind);
        side.target = used == side.systemDefault && used != side.chosen ? QString() : used;
    }
    moveStreams();
    pa_threaded_mainloop_unlock(m_loop);
    Q_EMIT changed();
}

// No sound server, or none any more.
void SoundDevices::loseAll()
{
    QMetaObject::invokeMethod(
        this,
        [this] {
            setDevices(SoundKind::microphone, {});
            setDevices(SoundKind::speaker, {});
            m_nextTry.start();
        },
        Qt::QueuedConnection);
}

void SoundDevices::refresh()
{
    const auto onServer = [](pa_context*, const pa_server_info* info, void* data) {
        auto* self = static_cast<SoundDevices*>(data);
        if (!info)
            return;
        QMetaObject::invokeMethod(
            self,
            [self, microphone = QString::fromUtf8(info->default_source_name),
                speaker = QString::fromUtf8(info->default_sink_name)] {
                self->of(SoundKind::microphone).systemDefault = microphone;
                self->of(SoundKind::speaker).systemDefault = speaker;
                self->update();
            },
            Qt::QueuedConnection);
    };
    forget(pa_context_get_server_info(m_context, onServer, this));
    forget(pa_context_get_source_info_list(
        m_context, list<SoundKind::microphone, pa_source_info>, this));
    forget(pa_context_get_sink_info_list(m_context, list<SoundKind::speaker, pa_sink_info>, this));
}

void SoundDevices::choose(SoundKind kind, const QString& id)
{
    of(kind).chosen = id;
    update();
}

static bool isOfCall(pa_proplist* properties)
{
    const auto is = [&](const char* name, const QByteArray& value) {
        return pa_proplist_gets(properties, name) == value;
    };
    return is(PA_PROP_APPLICATION_NAME, "WEBRTC VoiceEngine")
        && is(PA_PROP_APPLICATION_PROCESS_ID, QByteArray::number(getpid()));
}

void SoundDevices::lookForCall()
{
    m_isCallConnected = false;
    const auto onClient = [](pa_context*, const pa_client_info* info, int isEnd, void* data) {
        auto* self = static_cast<SoundDevices*>(data);
        if (!isEnd)
            self->m_isCallConnected |= isOfCall(info->proplist);
        else if (isEnd > 0 && !self->m_isCallConnected)
            QMetaObject::invokeMethod(self, &SoundDevices::callIsCutOff, Qt::QueuedConnection);
    };
    forget(pa_context_get_client_info_list(m_context, onClient, this));
}

void SoundDevices::moveStreams()
{
    const auto onRecorded
        = [](pa_context* context, const pa_source_output_info* info, int isEnd, void* self) {
              const auto id = static_cast<SoundDevices*>(self)->of(SoundKind::microphone).target;
              if (!isEnd && !id.isEmpty() && isOfCall(info->proplist))
                  forget(pa_context_move_source_output_by_name(
                      context, info->index, id.toUtf8(), nullptr, nullptr));
          };
    const auto onPlayed
        = [](pa_context* context, const pa_sink_input_info* info, int isEnd, void* self) {
              const auto id = static_cast<SoundDevices*>(self)->of(SoundKind::speaker).target;
              if (!isEnd && !id.isEmpty() && isOfCall(info->proplist))
                  forget(pa_context_move_sink_input_by_name(
                      context, info->index, id.toUtf8(), nullptr, nullptr));
          };
    forget(pa_context_get_source_output_info_list(m_context, onRecorded, this));
    forget(pa_context_get_sink_input_info_list(m_context, onPlayed, this));
}
