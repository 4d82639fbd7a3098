#include "core/pictures/moving_picture.h"

#include "core/async/background.h"

std::shared_ptr<void> MovingPictureLimit::reserve(const QSize& picture) const
{
    const qint64 pixels = pixelsOf(picture);
    if (*m_pixels + pixels > maxMovingPixels)
        return nullptr;
    *m_pixels += pixels;
    return {m_pixels.get(), [reserved = m_pixels, pixels](void*) { *reserved -= pixels; }};
}

MovingPicture::MovingPicture(const std::shared_ptr<PictureFrames>& frames,
    std::shared_ptr<void> reservation, std::shared_ptr<QThreadPool> threads)
    : m_frames(frames)
    , m_reservation(std::move(reservation))
    , m_threads(std::move(threads))
{
}

Task<std::optional<PictureFrames::Frame>> MovingPicture::next()
{
    co_return co_await runInBackground(
        [frames = m_frames] { return frames->next(); }, m_threads.get());
}
