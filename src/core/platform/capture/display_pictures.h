#pragma once

#include <QImage>
#include <QString>

#ifndef Q_MOC_RUN
#include <memory>
#include <span>
#include <vector>
#endif

struct xcb_connection_t;

// Takes pictures of an X11 display. Only one thread at a time may use an object.
class DisplayPictures {
public:
    struct Window {
        quint32 id = 0;
        QString name;

        bool operator==(const Window&) const = default;
    };

    DisplayPictures();
    ~DisplayPictures();
    Q_DISABLE_COPY_MOVE(DisplayPictures)

    bool isAvailable() const;

    // Returns the windows of programs, without panels and the desktop's background.
    std::vector<Window> windows() const;

    // Both functions return a picture that includes the mouse pointer. The covered parts of a
    // window are included as soon as the window has drawn them again. Null if the window is closed
    // or minimised. The next call overwrites the pixels, so copy pictures that you keep.
    QImage pictureOfWindow(quint32 window);
    QImage pictureOfScreen(QRect place);

private:
    bool isUserWindow(quint32 window) const;
    quint32 outermost(quint32 window) const;
    bool reserveMemory(size_t size);
    quint32 windowPixmap(quint32 window) const;
    QImage read(quint32 drawable, QRect place);
    void drawPointer(QImage& picture, QPoint corner) const;

    struct Disconnect {
        void operator()(xcb_connection_t* connection) const;
    };
    std::unique_ptr<xcb_connection_t, Disconnect> m_connection;
    quint32 m_root = 0;
    quint32 m_segment = 0;
    std::span<uchar> m_memory;
};
