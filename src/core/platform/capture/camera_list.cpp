#include "core/platform/capture/camera_list.h"

#include "core/platform/capture/gstreamer_pictures.h"

#include <QStandardPaths>
#include <QThreadPool>

using namespace Qt::StringLiterals;

// The number that PipeWire gives to no other camera until its server ends. Empty for cameras that
// PipeWire doesn't know.
static QByteArray numberOf(GstDevice* camera)
{
    auto* properties = gst_device_get_properties(camera);
    const QByteArray number
        = properties ? gst_structure_get_string(properties, "object.serial") : nullptr;
    g_clear_pointer(&properties, gst_structure_free);
    return number;
}

QThreadPool& cameraThread()
{
    static auto* const thread = new QThreadPool;
    thread->setMaxThreadCount(1);
    return *thread;
}

CameraList& CameraList::instance()
{
    static auto* const list = new CameraList;
    return *list;
}

void CameraList::open()
{
    const bool mustRestart = m_server.state() == QLocalSocket::UnconnectedState;
    if (mustRestart) {
        const auto folder = qEnvironmentVariable("PIPEWIRE_RUNTIME_DIR",
            QStandardPaths::writableLocation(QStandardPaths::RuntimeLocation));
        m_server.connectToServer(folder + u"/pipewire-0"_s);
        ++m_restarts;
    }
    cameraThread().start([this, mustRestart] {
        if (mustRestart)
            restart();
        const auto tell = [this, mustRestart] {
            if (mustRestart) {
                --m_restarts;
                m_unplugged.clear();
            }
            Q_EMIT changed();
        };
        QMetaObject::invokeMethod(this, tell, Qt::QueuedConnection);
    });
}

void CameraList::restart()
{
    if (m_monitor) {
        gst_device_monitor_stop(m_monitor);
    } else {
        gst_init(nullptr, nullptr);
        m_monitor = gst_device_monitor_new();
        gst_device_monitor_add_filter(m_monitor, "Video/Source", nullptr);
        followMessages(gst_device_monitor_get_bus(m_monitor), [this](GstMessage* message) {
            const auto type = GST_MESSAGE_TYPE(message);
            if (type == GST_MESSAGE_DEVICE_ADDED) {
                QMetaObject::invokeMethod(this, &CameraList::changed, Qt::QueuedConnection);
            } else if (type == GST_MESSAGE_DEVICE_REMOVED) {
                GstDevice* camera = nullptr;
                gst_message_parse_device_removed(message, &camera);
                const auto remove = [this, number = numberOf(camera)] {
                    if (!number.isEmpty())
                        m_unplugged.insert(number);
                    Q_EMIT changed();
                };
                QMetaObject::invokeMethod(this, remove, Qt::QueuedConnection);
                gst_object_unref(camera);
            }
        });
    }
    gst_device_monitor_start(m_monitor);
}

GList* CameraList::devices() const
{
    if (m_restarts > 0)
        return nullptr;
    auto* cameras = gst_device_monitor_get_devices(m_monitor);
    for (auto* entry = cameras; entry;) {
        auto* next = entry->next;
        if (m_unplugged.contains(numberOf(GST_DEVICE(entry->data)))) {
            gst_object_unref(entry->data);
            cameras = g_list_delete_link(cameras, entry);
        }
        entry = next;
    }
    return cameras;
}
