#include "core/platform/capture/camera.h"

#include "core/log/log.h"
#include "core/platform/capture/camera_list.h"
#include "core/platform/capture/gstreamer_pictures.h"

#include <QHash>
#include <QThreadPool>

#include <algorithm>

using namespace Qt::StringLiterals;

static constexpr QStringView testId = u"test";

struct Camera::Capture {
    GStreamerLink<Camera> link;
    GstDevice* device = nullptr; // null for the test camera
    GstElement* pipeline = nullptr;

    bool start(QSize size, PictureShape shape);

    ~Capture()
    {
        if (pipeline) {
            gst_element_set_state(pipeline, GST_STATE_NULL);
            gst_object_unref(pipeline);
        }
        gst_clear_object(&device);
    }
};

Camera::Camera()
{
    connect(&CameraList::instance(), &CameraList::changed, this, &Camera::devicesChanged);
    CameraList::instance().open();
}

const CameraDevice* findCamera(
    const std::vector<CameraDevice>& cameras, const QString& id, CameraSide place)
{
    auto found = std::ranges::find(cameras, id, &CameraDevice::id);
    if (found == cameras.end())
        found = std::ranges::find(cameras, place, &CameraDevice::place);
    if (found != cameras.end())
        return &*found;
    return cameras.empty() ? nullptr : &cameras.front();
}

static CameraSide placeOf(GstDevice* device)
{
    auto* properties = gst_device_get_properties(device);
    const QByteArrayView place
        = properties ? gst_structure_get_string(properties, "api.libcamera.location") : nullptr;
    const CameraSide known = place == "front" ? CameraSide::front
        : place == "back"                     ? CameraSide::back
                                              : CameraSide::unknown;
    g_clear_pointer(&properties, gst_structure_free);
    return known;
}

// Cameras of the same model have the same name. A number is added from the second one on.
static std::vector<CameraDevice> describeDevices(const GList* list)
{
    std::vector<CameraDevice> cameras;
    QHash<QString, int> counts;
    for (const auto* entry = list; entry; entry = entry->next) {
        gchar* name = gst_device_get_display_name(GST_DEVICE(entry->data));
        auto text = QString::fromUtf8(name);
        g_free(name);
        if (const int count = ++counts[text]; count > 1)
            text += u" (%1)"_s.arg(count);
        cameras.push_back({text, text, placeOf(GST_DEVICE(entry->data))});
    }
    return cameras;
}

std::vector<CameraDevice> Camera::devices() const
{
    auto* list = CameraList::instance().devices();
    auto devices = describeDevices(list);
    g_list_free_full(list, gst_object_unref);
    if (qEnvironmentVariableIsSet("TEST_CAMERA"))
        devices.push_back({testId.toString(), u"Test camera"_s});
    return devices;
}

static constexpr auto jpegs = "image/jpeg";
static constexpr auto rawPictures = "video/x-raw";

static bool offersJpegs(GstDevice* device)
{
    auto* formats = gst_device_get_caps(device);
    auto* jpeg = gst_caps_new_empty_simple(jpegs);
    const bool isOffered = formats && gst_caps_can_intersect(formats, jpeg);
    gst_caps_unref(jpeg);
    gst_clear_caps(&formats);
    return isOffered;
}

// Returns the nearest size that the camera offers in this format. Empty if it lists no sizes.
static QSize nearestSize(GstDevice* device, const char* format, QSize wanted)
{
    QSize nearest;
    auto* formats = gst_device_get_caps(device);
    for (guint i = 0; formats && i < gst_caps_get_size(formats); ++i) {
        auto* offer = gst_structure_copy(gst_caps_get_structure(formats, i));
        gst_structure_fixate_field_nearest_int(offer, "width", wanted.width());
        gst_structure_fixate_field_nearest_int(offer, "height", wanted.height());
        QSize size;
        const bool hasSize = gst_structure_get_int(offer, "width", &size.rwidth())
            && gst_structure_get_int(offer, "height", &size.rheight());
        const auto distance = [wanted](QSize offered) {
            return std::abs(offered.width() - wanted.width())
                + std::abs(offered.height() - wanted.height());
        };
        if (hasSize && gst_structure_has_name(offer, format)
            && (nearest.isEmpty() || distance(size) < distance(nearest)))
            nearest = size;
        gst_structure_free(offer);
    }
    gst_clear_caps(&formats);
    return nearest;
}

// Returns null if the camera is no longer connected.
static GstDevice* findDevice(const QString& id)
{
    auto* list = CameraList::instance().devices();
    const auto cameras = describeDevices(list);
    const auto camera = std::ranges::find(cameras, id, &CameraDevice::id);
    auto* found = g_list_nth_data(list, guint(camera - cameras.begin()));
    if (found)
        gst_object_ref(found);
    g_list_free_full(list, gst_object_unref);
    return static_cast<GstDevice*>(found);
}

bool Camera::Capture::start(QSize size, PictureShape shape)
{
    // Many cameras offer large pictures only as JPEGs.
    const bool isJpeg = device && offersJpegs(device);
    const bool isWhole = shape == PictureShape::whole;
    const QString scaling = u"videoscale ! videorate ! video/x-raw,format=BGRx,width=%1,height=%2,"
                            "framerate=30/1"_s.arg(size.width())
                                .arg(size.height());
    const auto conversion
        = u"%1 ! %2 ! appsink name=out sync=false max-buffers=1 drop=true"_s
              .arg(isJpeg ? u"jpegdec name=in ! videoconvert"_s : u"videoconvert name=in"_s)
              .arg(isWhole ? u"video/x-raw,format=BGRx"_s : scaling);
    const auto created = createPipeline(conversion);
    if (!created) {
        logError(created.error());
        return false;
    }
    pipeline = *created;
    auto* source = device
        ? gst_device_create_element(device, nullptr)
        : gst_parse_bin_from_description(qgetenv("TEST_CAMERA").constData(), true, nullptr);
    if (!source)
        return false;
    followMessages(gst_element_get_bus(pipeline), [this](GstMessage* message) {
        const auto type = GST_MESSAGE_TYPE(message);
        if (type == GST_MESSAGE_ERROR || type == GST_MESSAGE_EOS) {
            const bool isEnd = type == GST_MESSAGE_EOS;
            logError(isEnd ? u"The camera sends no more pictures"_s : failureOf(message));
            link.tell(&Camera::failed);
        }
    });

    auto* input = gst_bin_get_by_name(GST_BIN(pipeline), "in");
    auto* output = gst_bin_get_by_name(GST_BIN(pipeline), "out");
    dropBrokenPictures(input);
    takePictures(GST_APP_SINK(output), [this](const QImage& picture) {
        link.tell([picture](Camera* camera) { Q_EMIT camera->pictureTaken(picture); });
    });
    gst_bin_add(GST_BIN(pipeline), source);
    const char* format = isJpeg ? jpegs : rawPictures;
    const QSize captureSize = isWhole && device ? nearestSize(device, format, size) : size;
    auto* sizeFilter = isWhole && !captureSize.isEmpty()
        ? gst_caps_new_simple(format, "width", G_TYPE_INT, captureSize.width(), "height",
              G_TYPE_INT, captureSize.height(), nullptr)
        : nullptr;
    const bool isLinked = gst_element_link_filtered(source, input, sizeFilter);
    gst_clear_caps(&sizeFilter);
    gst_object_unref(input);
    gst_object_unref(output);
    return isLinked
        && gst_element_set_state(pipeline, GST_STATE_PLAYING) != GST_STATE_CHANGE_FAILURE;
}

bool Camera::start(const QString& id, QSize size, PictureShape shape)
{
    stop();
    const bool isTest = id == testId && qEnvironmentVariableIsSet("TEST_CAMERA");
    auto* device = isTest ? nullptr : findDevice(id);
    if (!device && !isTest)
        return false;
    m_capture.reset(new Capture{.link = GStreamerLink<Camera>(this), .device = device});
    cameraThread().start([capture = m_capture, size, shape] {
        if (capture->start(size, shape))
            return;
        logError(u"The camera can't be started"_s);
        capture->link.tell(&Camera::failed);
    });
    return true;
}

void Camera::stop()
{
    if (!m_capture)
        return;
    m_capture->link.cut();
    cameraThread().start([capture = std::move(m_capture)] { });
}
