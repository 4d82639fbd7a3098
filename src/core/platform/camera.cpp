#include "core/platform/camera.h"

#include "core/platform/capture/gstreamer_pictures.h"

using namespace Qt::StringLiterals;

static constexpr QStringView testId = u"test";

struct CameraRelease {
    void operator()(GstDeviceMonitor* monitor) const
    {
        gst_device_monitor_stop(monitor);
        gst_object_unref(monitor);
    }
    void operator()(GstElement* pipeline) const
    {
        gst_element_set_state(pipeline, GST_STATE_NULL);
        gst_object_unref(pipeline);
    }
};

struct Camera::Stream {
    std::unique_ptr<GstDeviceMonitor, CameraRelease> monitor;
    std::unique_ptr<GstElement, CameraRelease> pipeline;
};

Camera::Camera()
    : m_stream(std::make_unique<Stream>())
{
    gst_init(nullptr, nullptr);
    m_stream->monitor.reset(gst_device_monitor_new());
    gst_device_monitor_add_filter(m_stream->monitor.get(), "Video/Source", nullptr);
    const auto onMessage = [](GstBus*, GstMessage* message, void* self) {
        const auto type = GST_MESSAGE_TYPE(message);
        if (type == GST_MESSAGE_DEVICE_ADDED || type == GST_MESSAGE_DEVICE_REMOVED)
            QMetaObject::invokeMethod(
                static_cast<Camera*>(self), &Camera::devicesChanged, Qt::QueuedConnection);
        return GST_BUS_DROP;
    };
    auto* bus = gst_device_monitor_get_bus(m_stream->monitor.get());
    gst_bus_set_sync_handler(bus, onMessage, this, nullptr);
    gst_object_unref(bus);
    gst_device_monitor_start(m_stream->monitor.get());
}

Camera::~Camera() = default;

static CameraDevice described(GstDevice* device)
{
    gchar* name = gst_device_get_display_name(device);
    const auto text = QString::fromUtf8(name);
    g_free(name);
    return {text, text};
}

std::vector<CameraDevice> Camera::devices() const
{
    std::vector<CameraDevice> devices;
    auto* list = gst_device_monitor_get_devices(m_stream->monitor.get());
    for (auto* entry = list; entry; entry = entry->next)
        devices.push_back(described(GST_DEVICE(entry->data)));
    g_list_free_full(list, gst_object_unref);
    if (qEnvironmentVariableIsSet("TEST_CAMERA"))
        devices.push_back({testId.toString(), u"Test camera"_s});
    return devices;
}

static bool takesJpegs(GstDevice* device)
{
    auto* formats = gst_device_get_caps(device);
    auto* jpeg = gst_caps_new_empty_simple("image/jpeg");
    const bool isOffered = formats && gst_caps_can_intersect(formats, jpeg);
    gst_caps_unref(jpeg);
    gst_clear_caps(&formats);
    return isOffered;
}

struct Source {
    GstElement* element = nullptr;
    bool isJpeg = false; // the only way to large pictures on many cameras
};

// The source of the wanted camera; empty when it is gone.
static Source sourceOf(GstDeviceMonitor* monitor, const QString& id)
{
    if (id == testId)
        return {gst_parse_bin_from_description(qgetenv("TEST_CAMERA").constData(), true, nullptr)};
    Source source;
    auto* list = gst_device_monitor_get_devices(monitor);
    for (auto* entry = list; entry && !source.element; entry = entry->next) {
        auto* device = GST_DEVICE(entry->data);
        if (described(device).id == id)
            source = {gst_device_create_element(device, nullptr), takesJpegs(device)};
    }
    g_list_free_full(list, gst_object_unref);
    return source;
}

bool Camera::start(const QString& id, QSize size)
{
    stop();
    const auto cameras = devices();
    if (cameras.empty())
        return false;
    const auto source = sourceOf(m_stream->monitor.get(), id.isEmpty() ? cameras.front().id : id);
    if (!source.element)
        return false;
    const auto conversion
        = u"%1 ! videoscale ! videorate ! "
          "video/x-raw,format=BGRx,width=%2,height=%3,framerate=30/1 ! "
          "appsink name=out max-buffers=1 drop=true"_s
              .arg(source.isJpeg ? u"jpegdec name=in ! videoconvert"_s : u"videoconvert name=in"_s)
              .arg(size.width())
              .arg(size.height());
    m_stream->pipeline.reset(gst_parse_launch(conversion.toUtf8().constData(), nullptr));
    auto* pipeline = GST_BIN(m_stream->pipeline.get());
    auto* input = gst_bin_get_by_name(pipeline, "in");
    auto* output = gst_bin_get_by_name(pipeline, "out");
    takePictures(GST_APP_SINK(output), [this](const QImage& picture) {
        QMetaObject::invokeMethod(
            this, [this, picture] { Q_EMIT pictureTaken(picture); }, Qt::QueuedConnection);
    });
    gst_bin_add(pipeline, source.element);
    const bool isLinked = gst_element_link(source.element, input);
    gst_object_unref(input);
    gst_object_unref(output);
    return isLinked
        && gst_element_set_state(m_stream->pipeline.get(), GST_STATE_PLAYING)
        != GST_STATE_CHANGE_FAILURE;
}

void Camera::stop()
{
    m_stream->pipeline.reset();
}
