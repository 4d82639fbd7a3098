#pragma once

#include <QImage>
#include <QString>

#ifndef Q_MOC_RUN
#include <memory>
#include <span>
#include <vector>
#endif

struct xcb_connection_t;

// What an X11 display shows. One thread at a time may ask.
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

    // Those that the user works with, without panels and the like.
    std::vector<Window> windows() const;

    // What is seen now, with the pointer; of a window also where others cover it, as soon as it has
    // drawn that part again. Null when it is gone or minimised. It lasts until the next one: copy
    // what is kept.
    QImage pictureOfWindow(quint32 window);
    QImage pictureOfScreen(QRect place);

private:
    quint32 atom(const char* name) const;
    QByteArray property(quint32 window, const char* name) const;
    bool isForUsers(quint32 window) const;
    quint32 outermost(quint32 window) const;
    bool makeRoom(size_t size);
    quint32 nameDrawing(quint32 window) const;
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
