#pragma once

#include "core/platform/capture/display_pictures.h"
#include "core/platform/capture/screen_stream.h"

#include <QFutureWatcher>
#include <QTimer>

// A window or a screen of an X11 display. A minimised window keeps its last picture.
class DisplayStream : public ScreenStream {
public:
    // `source` is the id of a window or the name of a screen.
    explicit DisplayStream(const QString& source);

private:
    struct Frame {
        QImage picture; // null if it hasn't changed
        bool isGone = false;
    };
    class Grabber;

    void takePicture();
    void publish(const Frame& frame);

    QString m_source;
    std::shared_ptr<Grabber> m_grabber;
    QFutureWatcher<Frame> m_frame;
    bool m_isGrabbing = false; // m_frame.isRunning() is already false while its signal is queued
    QTimer m_timer;
};
