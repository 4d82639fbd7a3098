#include "core/platform/files/picture_files.h"

#include "core/async/background.h"

#include <QBuffer>
#include <QImageReader>
#include <QImageWriter>
#include <QPainter>

// Reads the picture, lets `edit` make another of it and writes that.
template <std::invocable<const QImage&> Edit>
static PictureResult edited(QByteArray image, const char* format, Edit edit)
{
    QBuffer source(&image);
    QImageReader reader(&source);
    reader.setAutoTransform(true); // photographs are turned by a note in the file
    const QImage picture = reader.read();
    if (picture.isNull())
        return std::unexpected(PictureError{reader.errorString()});

    QByteArray bytes;
    QBuffer target(&bytes);
    QImageWriter writer(&target, format);
    if (!writer.write(edit(picture)))
        return std::unexpected(PictureError{writer.errorString()});
    return bytes;
}

// JPEG has no transparency: without this, what is transparent turns black.
static QImage onWhite(const QImage& picture)
{
    QImage opaque(picture.size(), QImage::Format_RGB32);
    opaque.fill(Qt::white);
    QPainter(&opaque).drawImage(0, 0, picture);
    return opaque;
}

Task<PictureResult> compressImageNative(QByteArray image)
{
    co_return co_await runInBackground([image] { return edited(image, "jpeg", onWhite); });
}

Task<PictureResult> cropImageNative(QByteArray image, QRect part, QSize size)
{
    co_return co_await runInBackground([=] {
        return edited(image, "png", [=](const QImage& picture) {
            return picture.copy(part).scaled(size, Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
        });
    });
}
