#pragma once

#include "core/pictures/shown_picture.h"

#ifndef Q_MOC_RUN
#include <memory>
#include <optional>
#endif

class PictureReader;

// Who made a picture, and so how large one may be that is decoded.
enum class PictureMaker : std::uint8_t { anybody, colleague, user };

// All pictures that move at the same time have no more pixels than this: each takes several times
// the memory of one of its images.
constexpr qint64 mostMovingPixels = 12'000'000;

inline qint64 pixelsOf(const QSize& size)
{
    return qint64(size.width()) * size.height();
}

// Reads pictures of every kind, upright. Its functions take their time.
namespace picture_decoder {

// Empty for what can't be shown.
QSize sizeOf(const QByteArray& picture, PictureMaker maker = PictureMaker::anybody);

// Without an image and a size for what can't be shown. A form without a size asks only for that.
ShownPicture decode(
    const QByteArray& picture, const PictureForm& form, PictureMaker maker = PictureMaker::anybody);

// A part of the user's own picture, scaled to this size; null when it can't be read.
QImage part(const QByteArray& picture, const QRect& part, const QSize& size);

} // namespace picture_decoder

// The images of a picture that moves, one after the other and as often as it says.
class PictureFrames {
public:
    struct Frame {
        QImage image;
        int milliseconds = 0; // for which it is shown
    };

    // None when the picture isn't of this size.
    PictureFrames(const QByteArray& picture, const QSize& size, const PictureForm& form);
    ~PictureFrames();

    // Nothing after the last one.
    std::optional<Frame> next();

private:
    void begin();

    QByteArray m_picture;
    QSize m_size;
    PictureForm m_form;
    std::unique_ptr<PictureReader> m_reader;
    int m_repeats = 0; // -1: without an end
};
