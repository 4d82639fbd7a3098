#include "feature/calls/infrastructure/media/picture_stream.h"

#include <bit>

using namespace media_library;

PictureStream::PictureStream(MediaLibrary& library, const MediaObject& track)
    : m_library(library)
{
    Request request;
    request.mutable_new_video_stream()->set_track(track.id());
    request.mutable_new_video_stream()->set_format(VideoBuffer::BGRA);
    m_stream = MediaObject(library.ask(request).new_video_stream().object().handle());
    library.follow(
        m_stream.id(), [this](const Event& event) { store(event.video_stream().frame()); });
}

PictureStream::~PictureStream()
{
    m_library.unfollow(m_stream.id());
}

// The picture uses the library's memory, which is released with the last copy of the picture.
void PictureStream::store(const VideoFrame& frame)
{
    const auto& buffer = frame.buffer().info();
    auto* owner = new MediaObject(frame.buffer().handle());
    QImage picture(
        std::bit_cast<const uchar*>(buffer.data()), int(buffer.width()), int(buffer.height()),
        buffer.stride(), QImage::Format_RGB32,
        [](void* object) { delete static_cast<MediaObject*>(object); }, owner);

    const std::scoped_lock lock(m_mutex);
    const bool isPending = !m_latest.isNull();
    m_latest = std::move(picture);
    m_rotation = 90 * frame.rotation();
    if (!isPending)
        QMetaObject::invokeMethod(this, &PictureStream::emitLatest, Qt::QueuedConnection);
}

void PictureStream::emitLatest()
{
    std::unique_lock lock(m_mutex);
    const auto picture = std::exchange(m_latest, {});
    const int rotation = m_rotation;
    lock.unlock();
    Q_EMIT received(picture, rotation);
}
