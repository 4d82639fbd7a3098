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
    struct Look {
        QImage picture; // null if it hasn't changed
        bool isGone = false;
    };
    class Eye;

    void takePicture();
    void publish(const Look& seen);

    QString m_source;
    std::shared_ptr<Eye> m_eye;
    QFutureWatcher<Look> m_look;
    QTimer m_clock;
};
