#pragma once

#include "core/pictures/shown_picture.h"

#ifndef Q_MOC_RUN
#include <memory>
#include <optional>
#endif

class PictureReader;

// Who made a picture, and so how large one may be that is decoded.
enum class PictureMaker : std::uint8_t { anybody, colleague, user };

// Reads pictures of every kind, upright. Its functions take their time.
namespace picture_decoder {

// Empty for what can't be shown.
QSize sizeOf(const QByteArray& picture, PictureMaker maker = PictureMaker::anybody);

// Null for what can't be shown.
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

    PictureFrames(const QByteArray& picture, const PictureForm& form);
    ~PictureFrames();

    // Nothing after the last one.
    std::optional<Frame> next();

private:
    void begin();

    QByteArray m_picture;
    PictureForm m_form;
    std::unique_ptr<PictureReader> m_reader;
    int m_repeats = 0; // -1: without an end
};
