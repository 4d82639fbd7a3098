#pragma once

#include "feature/calls/infrastructure/media/media_library.h"

#include <QImage>

// The pictures of one track, which must live longer. One that the program had no time for yields to
// the next.
class PictureStream : public QObject {
    Q_OBJECT
public:
    PictureStream(MediaLibrary& library, const MediaObject& track);
    ~PictureStream() override;

Q_SIGNALS:
    void received(const QImage& picture, int rotation); // in degrees clockwise

private:
    void keep(const media_library::VideoFrame& frame);
    void tell();

    MediaLibrary& m_library;
    MediaObject m_stream;
    std::mutex m_mutex;
    QImage m_latest;
    int m_rotation = 0;
};
