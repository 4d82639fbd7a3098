#pragma once

#include <QImage>
#include <QObject>

// Takes pictures of a window or a screen until it is deleted. Some sources only send a picture when
// it has changed.
class ScreenStream : public QObject {
    Q_OBJECT

Q_SIGNALS:
    void pictureTaken(const QImage& picture);
    void ended(); // the window was closed, or the desktop has stopped sharing
    void cancelled(); // the user has cancelled the desktop's dialog
    void unsupported(); // this desktop can't share the screen

protected:
    // Larger pictures are scaled down to this size.
    static constexpr QSize maxSize{1920, 1080};
};
