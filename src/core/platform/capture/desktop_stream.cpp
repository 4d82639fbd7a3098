#include "core/platform/capture/desktop_stream.h"

#include "core/log/log.h"
#include "core/platform/capture/gstreamer_pictures.h"
#include "core/platform/desktop/portal_requests.h"

#include <QDBusArgument>
#include <QDBusConnection>
#include <QDBusObjectPath>
#include <QDBusPendingReply>
#include <QDBusUnixFileDescriptor>
#include <QThreadPool>

#include <algorithm>
#include <functional>
#include <span>

using namespace Qt::StringLiterals;

static const QString desktop = u"org.freedesktop.portal.Desktop"_s;
static const QString desktopPath = u"/org/freedesktop/portal/desktop"_s;
static const QString screenCast = u"org.freedesktop.portal.ScreenCast"_s;
static const QString requestInterface = u"org.freedesktop.portal.Request"_s;
static const QString sessionInterface = u"org.freedesktop.portal.Session"_s;

static constexpr uint fromScreen = 1;
static constexpr uint fromWindow = 2;
static constexpr uint pointerInPicture = 2;

static QDBusConnection bus()
{
    return QDBusConnection::sessionBus();
}

static void close(const QString& path, const QString& interface)
{
    if (!path.isEmpty())
        bus().send(QDBusMessage::createMethodCall(desktop, path, interface, u"Close"_s));
}

// Started and stopped in background threads, because both can take long.
struct DesktopStream::Pipeline {
    QDBusUnixFileDescriptor server;
    GstElement* element = nullptr;
    GStreamerLink<DesktopStream> link;

    ~Pipeline()
    {
        gst_element_set_state(element, GST_STATE_NULL);
        gst_object_unref(element);
    }
};

DesktopStream::DesktopStream()
    : m_desktop(desktop, bus(), QDBusServiceWatcher::WatchForUnregistration)
{
    connect(&m_desktop, &QDBusServiceWatcher::serviceUnregistered, this, &DesktopStream::end);
    ask(u"CreateSession"_s, {}, {{u"session_handle_token"_s, newPortalToken()}},
        &DesktopStream::selectSources);
}

DesktopStream::~DesktopStream()
{
    if (m_pipeline)
        m_pipeline->link.cut();
    QThreadPool::globalInstance()->start([stopped = std::move(m_pipeline)] { });
    close(m_request, requestInterface);
    close(m_session, sessionInterface);
}

// Sends a request to the portal and calls `next` with the response. The response may not arrive
// until the user has made a choice.
void DesktopStream::ask(
    const QString& method, QVariantList arguments, QVariantMap options, Step next)
{
    const QString token = newPortalToken();
    m_request = portalRequestPath(token);
    m_next = next;
    bus().connect({}, m_request, requestInterface, u"Response"_s, this,
        SLOT(handleResponse(uint, QVariantMap)));

    options[u"handle_token"_s] = token;
    arguments.append(options);
    auto call = QDBusMessage::createMethodCall(desktop, desktopPath, screenCast, method);
    call.setArguments(arguments);
    const auto* accepted = new QDBusPendingCallWatcher(bus().asyncCall(call), this);
    connect(accepted, &QDBusPendingCallWatcher::finished, this,
        [this](QDBusPendingCallWatcher* finished) {
            finished->deleteLater();
            if (!finished->isError())
                return;
            if (m_session.isEmpty() && finished->error().type() != QDBusError::NoReply) {
                logWarning(
                    u"This desktop can't share the screen: "_s + finished->error().message());
                Q_EMIT unsupported();
            } else {
                fail(finished->error().message());
            }
        });
}

void DesktopStream::handleResponse(uint code, const QVariantMap& results)
{
    static constexpr uint cancelledByUser = 1;
    m_request.clear();
    if (code == cancelledByUser)
        Q_EMIT cancelled();
    else if (code)
        fail(u"refused"_s);
    else
        (this->*m_next)(results);
}

void DesktopStream::selectSources(const QVariantMap& session)
{
    m_session = session[u"session_handle"_s].toString();
    bus().connect({}, m_session, sessionInterface, u"Closed"_s, this, SLOT(end()));
    ask(u"SelectSources"_s, {QVariant::fromValue(QDBusObjectPath(m_session))},
        {{u"types"_s, fromScreen | fromWindow}, {u"cursor_mode"_s, pointerInPicture}},
        &DesktopStream::start);
}

void DesktopStream::start(const QVariantMap& /*results*/)
{
    ask(u"Start"_s, {QVariant::fromValue(QDBusObjectPath(m_session)), QString()}, {},
        &DesktopStream::open);
}

void DesktopStream::open(const QVariantMap& streams)
{
    quint32 node = 0;
    QVariantMap properties;
    const auto list = streams[u"streams"_s].value<QDBusArgument>();
    list.beginArray();
    if (list.atEnd())
        return fail(u"no source was chosen"_s);
    list.beginStructure();
    list >> node >> properties;
    list.endStructure();
    list.endArray();

    auto call
        = QDBusMessage::createMethodCall(desktop, desktopPath, screenCast, u"OpenPipeWireRemote"_s);
    call.setArguments({QVariant::fromValue(QDBusObjectPath(m_session)), QVariantMap()});
    const auto* opened = new QDBusPendingCallWatcher(bus().asyncCall(call), this);
    connect(opened, &QDBusPendingCallWatcher::finished, this,
        [this, node, isWindow = properties[u"source_type"_s].toUInt() == fromWindow](
            QDBusPendingCallWatcher* finished) {
            finished->deleteLater();
            const QDBusPendingReply<QDBusUnixFileDescriptor> reply = *finished;
            if (reply.isError())
                return fail(reply.error().message());
            play(reply.value(), node, isWindow);
        });
}

// Returns the area of the window in the picture, which may be as large as the screen or include the
// window's shadow. If the picture has an alpha channel, only the window is opaque. Otherwise the
// window is in the upper left corner, and the rest is black.
static QRect windowArea(const GstVideoFrame& frame)
{
    const auto width = size_t(frame.info.width);
    const bool hasAlpha = GST_VIDEO_INFO_HAS_ALPHA(&frame.info);
    const quint32 alphaMask
        = hasAlpha ? 0xffU << 8 * GST_VIDEO_INFO_COMP_POFFSET(&frame.info, GST_VIDEO_COMP_A) : 0;
    const auto isWindowPixel
        = [=](quint32 pixel) { return hasAlpha ? (pixel & alphaMask) == alphaMask : pixel != 0; };
    QRect area;
    for (int row = 0; row < frame.info.height; ++row) {
        const auto* line = static_cast<const uchar*>(frame.data[0])
            + ptrdiff_t(row) * GST_VIDEO_FRAME_PLANE_STRIDE(&frame, 0);
        const std::span pixels(reinterpret_cast<const quint32*>(line), width);
        const auto first = std::ranges::find_if(pixels, isWindowPixel);
        if (first == pixels.end())
            continue;
        const auto last = std::find_if(pixels.rbegin(), pixels.rend(), isWindowPixel);
        area |= QRect(
            QPoint(int(first - pixels.begin()), row), QPoint(int(pixels.rend() - last) - 1, row));
    }
    return hasAlpha || area.isEmpty() ? area : QRect(QPoint(), area.bottomRight());
}

static GstPadProbeReturn cropToWindow(GstPad* pad, GstPadProbeInfo* probe, void* cropper)
{
    auto* format = gst_pad_get_current_caps(pad);
    GstVideoInfo info;
    GstVideoFrame frame;
    if (format && gst_video_info_from_caps(&info, format) && GST_VIDEO_INFO_N_PLANES(&info) == 1
        && GST_VIDEO_INFO_COMP_PSTRIDE(&info, 0) == sizeof(quint32)
        && gst_video_frame_map(&frame, &info, GST_PAD_PROBE_INFO_BUFFER(probe), GST_MAP_READ)) {
        const QRect area = windowArea(frame);
        gst_video_frame_unmap(&frame);
        if (!area.isEmpty()) {
            g_object_set(cropper, "left", area.left(), "top", area.top(), "right",
                info.width - 1 - area.right(), "bottom", info.height - 1 - area.bottom(), nullptr);
        }
    }
    gst_clear_caps(&format);
    return GST_PAD_PROBE_OK;
}

// Without an alpha channel the fourth byte of a pixel is undefined. Used as alpha value, it would
// make Orvo's window transparent on Wayland.
static QImage opaque(const QImage& picture)
{
    return QImage(picture.constBits(), picture.width(), picture.height(), picture.bytesPerLine(),
        QImage::Format_ARGB32)
        .convertToFormat(QImage::Format_RGB32);
}

void DesktopStream::play(const QDBusUnixFileDescriptor& server, quint32 node, bool isWindow)
{
    gst_init(nullptr, nullptr);
    // The desktop shares memory for a few pictures, which becomes invalid when the desktop ends. So
    // always-copy is set. A format with an alpha channel is preferred, because windowArea() needs
    // it to recognise the window's shadow.
    const auto description
        = u"pipewiresrc fd=%1 path=%2 do-timestamp=true always-copy=true ! "
          "capsfilter caps=\"video/x-raw,format=BGRA;video/x-raw\" ! videocrop name=in ! "
          "videoconvert ! videoscale ! "
          "video/x-raw,format=BGRx,width=[1,%3],height=[1,%4],pixel-aspect-ratio=1/1 ! "
          "appsink name=out max-buffers=1 drop=true sync=false"_s.arg(server.fileDescriptor())
              .arg(node)
              .arg(maxSize.width())
              .arg(maxSize.height());
    const auto created = createPipeline(description);
    if (!created)
        return fail(created.error());
    auto* element = *created;
    m_pipeline.reset(new Pipeline{
        .server = server, .element = element, .link = GStreamerLink<DesktopStream>(this)});
    auto* pipeline = m_pipeline.get();

    followMessages(gst_element_get_bus(element), [pipeline](GstMessage* message) {
        const auto type = GST_MESSAGE_TYPE(message);
        if (type == GST_MESSAGE_ERROR || type == GST_MESSAGE_EOS)
            pipeline->link.tell(&DesktopStream::end);
    });

    auto* cropper = gst_bin_get_by_name(GST_BIN(element), "in");
    dropBrokenPictures(cropper);
    if (isWindow) {
        auto* input = gst_element_get_static_pad(cropper, "sink");
        gst_pad_add_probe(input, GST_PAD_PROBE_TYPE_BUFFER, cropToWindow, cropper, nullptr);
        gst_object_unref(input);
    }
    gst_object_unref(cropper);

    auto* output = gst_bin_get_by_name(GST_BIN(element), "out");
    takePictures(GST_APP_SINK(output), [pipeline](const QImage& picture) {
        pipeline->link.tell([shown = opaque(picture)](
                                DesktopStream* stream) { Q_EMIT stream->pictureTaken(shown); });
    });
    gst_object_unref(output);
    QThreadPool::globalInstance()->start(
        [started = m_pipeline] { gst_element_set_state(started->element, GST_STATE_PLAYING); });
}

void DesktopStream::fail(const QString& reason)
{
    logWarning(u"The desktop doesn't share the screen: "_s + reason);
    end();
}

void DesktopStream::end()
{
    Q_EMIT ended();
}
