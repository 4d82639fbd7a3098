#pragma once

#include <QImage>
#include <QObject>

// The moving picture of a window or a screen, as long as this lives. What stays as it is may come
// only once.
class ScreenStream : public QObject {
    Q_OBJECT

Q_SIGNALS:
    void pictureTaken(const QImage& picture);
    void ended(); // the window is closed, or the desktop shows no more of it
    void givenUp(); // the user wants to show nothing
    void unsupported(); // this desktop shows nothing to others

protected:
    // The largest picture that is taken; larger ones are made smaller.
    static constexpr QSize largest{1920, 1080};
};
