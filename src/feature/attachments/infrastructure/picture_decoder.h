#pragma once

#include "feature/attachments/domain/message_pictures.h"

class PictureReader;

// Reads pictures that anybody may have made. Its functions take their time.
namespace picture_decoder {

// As it is seen upright; empty for what can't be shown.
QSize sizeOf(const QByteArray& picture);

// Null for what can't be shown.
ShownPicture decode(const QByteArray& picture, const PictureForm& form);

} // namespace picture_decoder

// The images of a picture that moves, one after the other and as often as it says.
class PictureFrames {
public:
    PictureFrames(const QByteArray& picture, const PictureForm& form);
    ~PictureFrames();

    std::optional<MovingPicture::Image> next();

private:
    void begin();

    QByteArray m_picture;
    PictureForm m_form;
    std::unique_ptr<PictureReader> m_reader;
    int m_repeats = 0; // -1: without an end
};
