#include "core/pictures/moving_picture.h"

#include "core/async/background.h"

static constexpr qint64 mostMovingPixels = 12'000'000;

Task<std::shared_ptr<MovingPicture>> MovingPicture::begin(
    QByteArray picture, PictureForm form, Room room)
{
    const QSize size = co_await runInBackground(
        [picture] { return picture_decoder::sizeOf(picture); }, room.threads.get());
    const qint64 pixels = qint64(size.width()) * size.height();
    if (pixels == 0 || *room.pixels + pixels > mostMovingPixels)
        co_return nullptr;
    co_return std::make_shared<MovingPicture>(picture, form, pixels, room);
}

MovingPicture::MovingPicture(
    const QByteArray& picture, const PictureForm& form, qint64 pixels, Room room)
    : m_frames(std::make_shared<PictureFrames>(picture, form))
    , m_pixels(pixels)
    , m_room(std::move(room))
{
    *m_room.pixels += m_pixels;
}

MovingPicture::~MovingPicture()
{
    *m_room.pixels -= m_pixels;
}

Task<std::optional<PictureFrames::Frame>> MovingPicture::next()
{
    co_return co_await runInBackground(
        [frames = m_frames] { return frames->next(); }, m_room.threads.get());
}
