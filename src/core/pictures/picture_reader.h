#pragma once

#include "core/pictures/picture_decoder.h"

#include <QBuffer>
#include <QImageReader>

// Whether a file that begins with these bytes, at least 12, can be a picture.
bool beginsPicture(const QByteArray& bytes);

// Reads a picture of any kind, upright. What would take too much memory or time isn't readable.
class PictureReader : public QImageReader {
public:
    explicit PictureReader(const QByteArray& picture, PictureMaker maker = PictureMaker::anybody);

    bool isReadable() const { return m_isReadable; }

    QSize uprightSize() const { return isTurned() ? m_size.transposed() : m_size; }

    // Decodes only as much as the form needs.
    QImage readAs(const PictureForm& form);

    // Of the upright picture.
    QImage readPart(const QRect& part, const QSize& size);

private:
    bool isTurned() const { return transformation() & QImageIOHandler::TransformationRotate90; }
    QRect inFile(QRect part) const;
    QImage readPartOfWhole(const QRect& part, const QSize& target);

    QBuffer m_buffer;
    QSize m_size; // of the first image, as it lies in the file
    bool m_isReadable = false;
};
