#pragma once

#include "feature/calls/infrastructure/media/media_library.h"

#include <QImage>

// The pictures of a track, which must outlive this object. If the program is too busy to show a
// picture, the next one replaces it.
class PictureStream : public QObject {
    Q_OBJECT
public:
    PictureStream(MediaLibrary& library, const MediaObject& track);
    ~PictureStream() override;

Q_SIGNALS:
    void received(const QImage& picture, int rotation); // rotation in degrees clockwise

private:
    void store(const media_library::VideoFrame& frame);
    void emitLatest();

    MediaLibrary& m_library;
    MediaObject m_stream;
    std::mutex m_mutex;
    QImage m_latest;
    int m_rotation = 0;
};
