#pragma once

#include "core/pictures/shown_picture.h"

#ifndef Q_MOC_RUN
#include <memory>
#include <optional>
#endif

class PictureReader;

// The origin of a picture. The maximum size that is decoded depends on it.
enum class PictureMaker : std::uint8_t { anybody, colleague, user };

// The limit for the total size of all pictures that move at the same time. Each needs several times
// the memory of one of its images.
constexpr qint64 maxMovingPixels = 12'000'000;

inline qint64 pixelsOf(const QSize& size)
{
    return qint64(size.width()) * size.height();
}

// Decodes pictures of all supported formats and rotates them upright. Too slow for the UI thread.
namespace picture_decoder {

// Empty if the picture can't be shown.
QSize sizeOf(const QByteArray& picture, PictureMaker maker = PictureMaker::anybody);

// The result has no image and no size if the picture can't be shown. If the form has no size, only
// the picture's size is read.
ShownPicture decode(
    const QByteArray& picture, const PictureForm& form, PictureMaker maker = PictureMaker::anybody);

// Returns a part of the user's own picture, scaled to `size`. Null if it can't be read.
QImage part(const QByteArray& picture, const QRect& part, const QSize& size);

} // namespace picture_decoder

// Decodes the images of a moving picture one by one and repeats them as often as the file says.
class PictureFrames {
public:
    struct Frame {
        QImage image;
        int milliseconds = 0; // until the next image
    };

    // Returns no images if the picture doesn't have this size.
    PictureFrames(const QByteArray& picture, const QSize& size, const PictureForm& form);
    ~PictureFrames();

    // Null after the last image.
    std::optional<Frame> next();

private:
    void begin();

    QByteArray m_picture;
    QSize m_size;
    PictureForm m_form;
    std::unique_ptr<PictureReader> m_reader;
    int m_repeats = 0; // -1: endless
};
