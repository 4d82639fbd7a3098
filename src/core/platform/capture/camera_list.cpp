#include "core/platform/capture/camera_list.h"

#include "core/platform/capture/gstreamer_pictures.h"

#include <QStandardPaths>
#include <QThreadPool>

using namespace Qt::StringLiterals;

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
            m_restarts -= int(mustRestart);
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
            if (type == GST_MESSAGE_DEVICE_ADDED || type == GST_MESSAGE_DEVICE_REMOVED)
                QMetaObject::invokeMethod(this, &CameraList::changed, Qt::QueuedConnection);
        });
    }
    gst_device_monitor_start(m_monitor);
}

GList* CameraList::devices() const
{
    return m_restarts > 0 ? nullptr : gst_device_monitor_get_devices(m_monitor);
}
