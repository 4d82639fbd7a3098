#pragma once

#include <QLocalSocket>
#include <QSet>

#ifndef Q_MOC_RUN
#include <memory>
#endif

#undef signals // GLib uses this name
#include <gst/gst.h>

class QThreadPool;

// Cameras are found, opened and closed in this thread, because that can take long.
QThreadPool& cameraThread();

// The cameras of this machine. The program opens one list and never closes it, because GStreamer's
// plugin for PipeWire can crash when it is stopped while PipeWire's server is running.
class CameraList : public QObject {
    Q_OBJECT
public:
    static CameraList& instance();

    // Emits changed() when the list is ready. If PipeWire's server has ended meanwhile, the list is
    // restarted.
    void open();

    // Returns a list of GstDevice, which the caller must free. Null while the list is being opened.
    GList* devices() const;

Q_SIGNALS:
    void changed();

private:
    CameraList() = default;
    void restart();

    GstDeviceMonitor* m_monitor = nullptr;
    int m_restarts = 0; // number of restarts in progress
    // PipeWire's numbers of unplugged cameras. Its plugin 1.4 goes on listing a default camera.
    QSet<QByteArray> m_unplugged;
    QLocalSocket m_server; // connected to PipeWire's server, only to notice its end
};
