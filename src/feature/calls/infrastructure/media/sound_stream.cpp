#include "feature/calls/infrastructure/media/sound_stream.h"

#include <pulse/pulseaudio.h>

#include <algorithm>
#include <cstring>
#include <span>

static constexpr pa_sample_spec format{PA_SAMPLE_S16NE, soundRate, 1};
static constexpr auto frameSize = std::uint32_t(sizeof(SoundFrame));

// Number of frames in the speaker's buffer. It grows if the computer is too busy to deliver them in
// time, because a longer delay is better than stuttering.
static constexpr int minAhead = 3;
static constexpr int maxAhead = 20;

static pa_buffer_attr buffer(int framesAhead)
{
    return {
        .maxlength = std::uint32_t(-1),
        .tlength = std::uint32_t(framesAhead) * frameSize,
        .prebuf = std::uint32_t(-1),
        .minreq = frameSize,
        .fragsize = frameSize,
    };
}

SoundStream::SoundStream(pa_context* server, SoundKind kind, const QString& device,
    const std::shared_ptr<CallVoices>& voices, std::function<void()> onChange)
    : m_kind(kind)
    , m_voices(voices)
    , m_onChange(std::move(onChange))
    , m_stream(pa_stream_new(server, "Call", &format, nullptr))
    , m_framesAhead(minAhead)
{
    const auto notify = [](pa_stream*, void* data) {
        auto* self = static_cast<SoundStream*>(data);
        if (self->m_voices)
            self->m_voices->forgetEcho();
        self->m_onChange();
    };
    pa_stream_set_state_callback(m_stream, notify, this);
    pa_stream_set_moved_callback(m_stream, notify, this);
    const QByteArray name = device.toUtf8();
    const char* deviceName = name.isEmpty() ? nullptr : name.constData();
    const pa_buffer_attr attributes = buffer(m_framesAhead);
    if (kind == SoundKind::microphone) {
        pa_stream_set_read_callback(
            m_stream,
            [](pa_stream*, size_t, void* self) { static_cast<SoundStream*>(self)->record(); },
            this);
        pa_stream_connect_record(m_stream, deviceName, &attributes, PA_STREAM_ADJUST_LATENCY);
        return;
    }
    pa_stream_set_write_callback(
        m_stream,
        [](pa_stream*, size_t size, void* self) { static_cast<SoundStream*>(self)->play(size); },
        this);
    pa_stream_set_underflow_callback(
        m_stream, [](pa_stream*, void* self) { static_cast<SoundStream*>(self)->enlargeBuffer(); },
        this);
    pa_stream_connect_playback(
        m_stream, deviceName, &attributes, PA_STREAM_ADJUST_LATENCY, nullptr, nullptr);
}

SoundStream::~SoundStream()
{
    pa_stream_set_state_callback(m_stream, nullptr, nullptr);
    pa_stream_set_moved_callback(m_stream, nullptr, nullptr);
    pa_stream_set_read_callback(m_stream, nullptr, nullptr);
    pa_stream_set_write_callback(m_stream, nullptr, nullptr);
    pa_stream_set_underflow_callback(m_stream, nullptr, nullptr);
    pa_stream_disconnect(m_stream);
    pa_stream_unref(m_stream);
}

bool SoundStream::isOpen() const
{
    return PA_STREAM_IS_GOOD(pa_stream_get_state(m_stream));
}

QString SoundStream::device() const
{
    return pa_stream_get_state(m_stream) == PA_STREAM_READY
        ? QString::fromUtf8(pa_stream_get_device_name(m_stream))
        : QString();
}

void SoundStream::moveTo(const QString& device)
{
    const auto move = m_kind == SoundKind::microphone ? pa_context_move_source_output_by_name
                                                      : pa_context_move_sink_input_by_name;
    if (auto* operation = move(pa_stream_get_context(m_stream), pa_stream_get_index(m_stream),
            device.toUtf8(), nullptr, nullptr))
        pa_operation_unref(operation);
}

void SoundStream::record()
{
    const void* data = nullptr;
    size_t size = 0;
    while (pa_stream_peek(m_stream, &data, &size) == 0 && size > 0) {
        // Null data with a size is a gap in the recording.
        std::span unread(static_cast<const char*>(data), data ? size : 0);
        while (!unread.empty()) {
            const size_t count = std::min(unread.size(), frameSize - m_recordedBytes);
            std::memcpy(
                reinterpret_cast<char*>(m_recorded.data()) + m_recordedBytes, unread.data(), count);
            unread = unread.subspan(count);
            m_recordedBytes = (m_recordedBytes + count) % frameSize;
            if (m_recordedBytes == 0 && m_voices)
                m_voices->say(m_recorded);
        }
        pa_stream_drop(m_stream);
    }
}

void SoundStream::play(size_t size)
{
    for (size_t written = 0; written < size; written += frameSize) {
        const SoundFrame frame = m_voices ? m_voices->hear() : SoundFrame{};
        pa_stream_write(m_stream, frame.data(), frameSize, nullptr, 0, PA_SEEK_RELATIVE);
    }
}

void SoundStream::enlargeBuffer()
{
    if (m_framesAhead == maxAhead)
        return;
    const pa_buffer_attr attributes = buffer(++m_framesAhead);
    if (auto* operation = pa_stream_set_buffer_attr(m_stream, &attributes, nullptr, nullptr))
        pa_operation_unref(operation);
}
