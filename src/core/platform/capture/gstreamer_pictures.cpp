#include "core/platform/capture/gstreamer_pictures.h"

#include <memory>

using Take = std::function<void(const QImage&)>;
using Handler = std::function<void(GstMessage*)>;

std::expected<GstElement*, QString> createPipeline(const QString& description)
{
    GError* error = nullptr;
    auto* pipeline = gst_parse_launch(description.toUtf8().constData(), &error);
    if (!error)
        return pipeline;
    const QString reason = QString::fromUtf8(error->message);
    g_error_free(error);
    gst_clear_object(&pipeline); // created without the missing elements
    return std::unexpected(reason);
}

// Returns null if the buffer is smaller than its format requires. Its lines may end with padding.
static QImage pictureIn(GstSample* sample)
{
    static constexpr gsize pixelSize = 4;
    GstVideoInfo info;
    GstVideoFrame frame;
    if (!gst_video_info_from_caps(&info, gst_sample_get_caps(sample))
        || !gst_video_frame_map(&frame, &info, gst_sample_get_buffer(sample), GST_MAP_READ))
        return {};
    auto* opened = new GstVideoFrame(frame);
    const auto close = [](void* data) {
        auto* closed = static_cast<GstVideoFrame*>(data);
        gst_video_frame_unmap(closed);
        delete closed;
    };
    const auto width = gsize(info.width);
    const auto height = gsize(info.height);
    const auto* pixels = static_cast<const uchar*>(frame.data[0]);
    const gssize line = GST_VIDEO_FRAME_PLANE_STRIDE(&frame, 0);
    const auto available = gsize(frame.map[0].data + frame.map[0].size - pixels);
    if (line < gssize(width * pixelSize)
        || available < (height - 1) * gsize(line) + width * pixelSize) {
        close(opened);
        return {};
    }
    return {pixels, info.width, info.height, line, QImage::Format_RGB32, close, opened};
}

static GstFlowReturn takeNext(GstAppSink* sink, void* take)
{
    auto* sample = gst_app_sink_pull_sample(sink);
    if (!sample)
        return GST_FLOW_EOS;
    const QImage picture = pictureIn(sample);
    gst_sample_unref(sample);
    if (!picture.isNull())
        (*static_cast<Take*>(take))(picture);
    return GST_FLOW_OK;
}

void takePictures(GstAppSink* sink, Take take)
{
    GstAppSinkCallbacks callbacks{.new_sample = takeNext};
    gst_app_sink_set_callbacks(sink, &callbacks, new Take(std::move(take)),
        [](void* data) { delete static_cast<Take*>(data); });
}

static GstPadProbeReturn checkPicture(GstPad* pad, GstPadProbeInfo* probe, void* /*data*/)
{
    auto* buffer = GST_PAD_PROBE_INFO_BUFFER(probe);
    auto* format = gst_pad_get_current_caps(pad);
    GstVideoInfo info;
    const bool isShort = format && gst_video_info_from_caps(&info, format)
        && !gst_buffer_get_video_meta(buffer) && gst_buffer_get_size(buffer) < info.size;
    gst_clear_caps(&format);
    return isShort ? GST_PAD_PROBE_DROP : GST_PAD_PROBE_OK;
}

void dropBrokenPictures(GstElement* receiver)
{
    auto* input = gst_element_get_static_pad(receiver, "sink");
    gst_pad_add_probe(input, GST_PAD_PROBE_TYPE_BUFFER, checkPicture, nullptr, nullptr);
    gst_object_unref(input);
}

void followMessages(GstBus* messages, Handler handler)
{
    const auto handle = [](GstBus*, GstMessage* message, void* data) {
        (*static_cast<Handler*>(data))(message);
        gst_message_unref(message); // it owns a reference to its sender, and so to the pipeline
        return GST_BUS_DROP;
    };
    gst_bus_set_sync_handler(messages, handle, new Handler(std::move(handler)),
        [](void* data) { delete static_cast<Handler*>(data); });
    gst_object_unref(messages);
}

QString failureOf(GstMessage* message)
{
    GError* error = nullptr;
    gst_message_parse_error(message, &error, nullptr);
    const QString reason = QString::fromUtf8(error->message);
    g_error_free(error);
    return reason;
}
