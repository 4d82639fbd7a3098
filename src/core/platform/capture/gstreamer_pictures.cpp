#include "core/platform/capture/gstreamer_pictures.h"

#include <memory>

using Take = std::function<void(const QImage&)>;

static GstFlowReturn takeNext(GstAppSink* sink, void* take)
{
    struct Picture {
        GstSample* sample;
        GstMapInfo memory;

        ~Picture()
        {
            if (memory.data)
                gst_buffer_unmap(gst_sample_get_buffer(sample), &memory);
            gst_sample_unref(sample);
        }
    };
    std::unique_ptr<Picture> picture(new Picture{gst_app_sink_pull_sample(sink), {}});
    const auto* format = gst_caps_get_structure(gst_sample_get_caps(picture->sample), 0);
    int width = 0;
    int height = 0;
    gst_structure_get_int(format, "width", &width);
    gst_structure_get_int(format, "height", &height);
    if (!gst_buffer_map(gst_sample_get_buffer(picture->sample), &picture->memory, GST_MAP_READ)) {
        picture->memory = {};
        return GST_FLOW_OK;
    }
    const auto* pixels = picture->memory.data;
    (*static_cast<Take*>(take))(QImage(
        pixels, width, height, QImage::Format_RGB32,
        [](void* data) { delete static_cast<Picture*>(data); }, picture.release()));
    return GST_FLOW_OK;
}

void takePictures(GstAppSink* sink, Take take)
{
    GstAppSinkCallbacks callbacks{.new_sample = takeNext};
    gst_app_sink_set_callbacks(sink, &callbacks, new Take(std::move(take)),
        [](void* data) { delete static_cast<Take*>(data); });
}

void followMessages(GstBus* messages, GstBusSyncHandler handler, void* data)
{
    gst_bus_set_sync_handler(messages, handler, data, nullptr);
    gst_object_unref(messages);
}
