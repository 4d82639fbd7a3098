#pragma once

#include <QImage>

#include <pipewire/pipewire.h>
#include <spa/param/video/format-utils.h>

#include <array>
#include <chrono>
#include <cstring>

// A camera or a shared window in PipeWire, which sends a picture 15 times a second. `properties`
// describe its node, such as "node.description=Camera".
class PublishedPicture {
public:
    PublishedPicture(const QImage& picture, const QByteArray& properties)
        : m_picture(picture)
    {
        pw_init(nullptr, nullptr);
        m_thread = pw_thread_loop_new("picture", nullptr);
        auto* loop = pw_thread_loop_get_loop(m_thread);
        m_timer = pw_loop_add_timer(
            loop,
            [](void* self, uint64_t) {
                pw_stream_trigger_process(static_cast<PublishedPicture*>(self)->m_stream);
            },
            this);
        m_stream = pw_stream_new_simple(
            loop, "picture", pw_properties_new_string(properties.constData()), &events, this);

        spa_video_info_raw format{};
        format.format = picture.hasAlphaChannel() ? SPA_VIDEO_FORMAT_BGRA : SPA_VIDEO_FORMAT_BGRx;
        format.size = {uint32_t(picture.width()), uint32_t(picture.height())};
        format.framerate = {15, 1};
        Parameters parameters;
        const spa_pod* offer
            = spa_format_video_raw_build(&parameters.builder, SPA_PARAM_EnumFormat, &format);
        pw_stream_connect(m_stream, PW_DIRECTION_OUTPUT, PW_ID_ANY,
            pw_stream_flags(PW_STREAM_FLAG_DRIVER | PW_STREAM_FLAG_MAP_BUFFERS), &offer, 1);
        pw_thread_loop_start(m_thread);
        waitUntil([this] { return node() != SPA_ID_INVALID; });
    }
    ~PublishedPicture()
    {
        pw_thread_loop_stop(m_thread);
        pw_stream_destroy(m_stream);
        pw_loop_destroy_source(pw_thread_loop_get_loop(m_thread), m_timer);
        pw_thread_loop_destroy(m_thread);
        pw_deinit();
    }
    Q_DISABLE_COPY_MOVE(PublishedPicture)

    quint32 node() const { return pw_stream_get_node_id(m_stream); }

private:
    struct Parameters {
        std::array<char, 1024> memory;
        spa_pod_builder builder{};

        Parameters() { spa_pod_builder_init(&builder, memory.data(), memory.size()); }

        const spa_pod* add(uint32_t type, uint32_t id, auto... keysAndValues)
        {
            spa_pod_frame frame{};
            spa_pod_builder_push_object(&builder, &frame, type, id);
            spa_pod_builder_add(&builder, keysAndValues..., 0);
            return static_cast<const spa_pod*>(spa_pod_builder_pop(&builder, &frame));
        }
    };

    // Pictures are only sent while somebody sees them.
    static void followState(void* data, pw_stream_state, pw_stream_state state, const char*)
    {
        const auto* self = static_cast<PublishedPicture*>(data);
        timespec interval{.tv_sec = 0, .tv_nsec = 1'000'000'000 / 15};
        if (state != PW_STREAM_STATE_STREAMING)
            interval = {};
        pw_loop_update_timer(
            pw_thread_loop_get_loop(self->m_thread), self->m_timer, &interval, &interval, false);
    }

    static void describeBuffers(void* data, uint32_t id, const spa_pod* format)
    {
        if (id != SPA_PARAM_Format || !format)
            return;
        const auto* self = static_cast<PublishedPicture*>(data);
        Parameters parameters;
        std::array buffers{
            parameters.add(SPA_TYPE_OBJECT_ParamBuffers, SPA_PARAM_Buffers, SPA_PARAM_BUFFERS_size,
                "i", int(self->m_picture.sizeInBytes()), SPA_PARAM_BUFFERS_stride, "i",
                int(self->m_picture.bytesPerLine())),
            parameters.add(SPA_TYPE_OBJECT_ParamMeta, SPA_PARAM_Meta, SPA_PARAM_META_type, "I",
                SPA_META_Header, SPA_PARAM_META_size, "i", int(sizeof(spa_meta_header))),
        };
        pw_stream_update_params(self->m_stream, buffers.data(), buffers.size());
    }

    static void send(void* data)
    {
        const auto* self = static_cast<PublishedPicture*>(data);
        pw_buffer* next = pw_stream_dequeue_buffer(self->m_stream);
        if (!next)
            return;
        const spa_data& pixels = next->buffer->datas[0];
        const auto size = uint32_t(self->m_picture.sizeInBytes());
        std::memcpy(pixels.data, self->m_picture.constBits(), size);
        *pixels.chunk = {.offset = 0,
            .size = size,
            .stride = int32_t(self->m_picture.bytesPerLine()),
            .flags = 0};
        if (void* header
            = spa_buffer_find_meta_data(next->buffer, SPA_META_Header, sizeof(spa_meta_header)))
            static_cast<spa_meta_header*>(header)->pts
                = std::chrono::nanoseconds(std::chrono::steady_clock::now().time_since_epoch())
                      .count();
        pw_stream_queue_buffer(self->m_stream, next);
    }

    static constexpr pw_stream_events events{.version = PW_VERSION_STREAM_EVENTS,
        .state_changed = followState,
        .param_changed = describeBuffers,
        .process = send};

    const QImage m_picture;
    pw_thread_loop* m_thread = nullptr;
    spa_source* m_timer = nullptr;
    pw_stream* m_stream = nullptr;
};
