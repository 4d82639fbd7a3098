#include "core/platform/files/picture_files.h"

#include "core/async/background.h"

#include <QBuffer>
#include <QImageReader>
#include <QImageWriter>
#include <QPainter>

// JPEG has no transparency: without this, what is transparent turns black.
static QImage onWhite(const QImage& picture)
{
    QImage opaque(picture.size(), QImage::Format_RGB32);
    opaque.fill(Qt::white);
    QPainter(&opaque).drawImage(0, 0, picture);
    return opaque;
}

static PictureResult toJpeg(QByteArray image)
{
    QBuffer source(&image);
    QImageReader reader(&source);
    reader.setAutoTransform(true); // photographs are turned by a note in the file
    const QImage picture = reader.read();
    if (picture.isNull())
        return std::unexpected(PictureError{reader.errorString()});

    QByteArray bytes;
    QBuffer target(&bytes);
    QImageWriter writer(&target, "jpeg");
    if (!writer.write(onWhite(picture)))
        return std::unexpected(PictureError{writer.errorString()});
    return bytes;
}

Task<PictureResult> compressImageNative(QByteArray image)
{
    co_return co_await runInBackground([image] { return toJpeg(image); });
}
