#pragma once

#include "core/pictures/shown_picture.h"

#ifndef Q_MOC_RUN
#include <memory>
#include <optional>
#endif

class PictureReader;

// Reads pictures that anybody may have made. Its functions take their time.
namespace picture_decoder {

// As it is seen upright; empty for what can't be shown.
QSize sizeOf(const QByteArray& picture);

// Null for what can't be shown.
ShownPicture decode(const QByteArray& picture, const PictureForm& form, bool isAvatar = false);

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
