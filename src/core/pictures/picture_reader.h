#pragma once

#include "core/pictures/picture_decoder.h"

#include <QBuffer>
#include <QImageReader>

// Whether a file can be a picture. `bytes` are its first 12 bytes or more.
bool beginsPicture(const QByteArray& bytes);

// Reads a picture of any supported format and rotates it upright. Pictures that need too much
// memory or time aren't readable.
class PictureReader : public QImageReader {
public:
    explicit PictureReader(const QByteArray& picture, PictureMaker maker = PictureMaker::anybody);

    bool isReadable() const { return m_isReadable; }

    QSize uprightSize() const { return isTurned() ? m_size.transposed() : m_size; }

    // Decodes only as much as the form needs.
    QImage readAs(const PictureForm& form);

    // `part` is a part of the upright picture.
    QImage readPart(const QRect& part, const QSize& size);

private:
    bool isTurned() const { return transformation() & QImageIOHandler::TransformationRotate90; }
    QRect inFile(QRect part) const;
    QImage readPartOfWhole(const QRect& part, const QSize& target);

    QBuffer m_buffer;
    QSize m_size; // of the first image, before the rotation
    bool m_isReadable = false;
};
