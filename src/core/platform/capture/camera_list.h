#pragma once

#include <QLocalSocket>

#ifndef Q_MOC_RUN
#include <memory>
#endif

#undef signals // a name of GLib's
#include <gst/gst.h>

class QThreadPool;

// Cameras take their time to be found, opened and closed. This thread waits for them.
QThreadPool& cameraThread();

// The cameras of this machine. The program opens one list and never closes it, because GStreamer's
// plugin for PipeWire can crash when it is stopped while PipeWire's server is running.
class CameraList : public QObject {
    Q_OBJECT
public:
    static CameraList& instance();

    // Ends with changed(). When PipeWire's server has ended meanwhile, the list is opened again.
    void open();

    // Of GstDevice, for the caller to free. Null while the list is being opened.
    GList* devices() const;

Q_SIGNALS:
    void changed();

private:
    CameraList() = default;
    void restart();

    GstDeviceMonitor* m_monitor = nullptr;
    int m_restarts = 0; // under way
    QLocalSocket m_server; // PipeWire's; only used to notice its end
};
