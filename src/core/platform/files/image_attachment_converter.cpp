#include "core/platform/files/image_attachment_converter.h"

#include "core/async/own_thread.h"
#include "core/log/log.h"
#include "core/platform/files/picture_files.h"

#include <QBuffer>
#include <QImageReader>

#include <algorithm>
#include <span>

using namespace Qt::StringLiterals;

static constexpr qint64 largestPicture = 67'108'864;

// Empty when it can't be read or is too large.
static QByteArray contentOf(const PlatformAbstractFile& file)
{
    const auto device = file.open();
    return device && device->size() <= largestPicture ? device->readAll() : QByteArray();
}

static bool isTransparentSomewhere(const QImage& picture)
{
    if (!picture.hasAlphaChannel())
        return false;
    const QImage pixels = picture.convertToFormat(QImage::Format_ARGB32);
    const std::span all(reinterpret_cast<const QRgb*>(pixels.constBits()),
        size_t(pixels.sizeInBytes()) / sizeof(QRgb));
    return std::ranges::any_of(all, [](QRgb pixel) { return qAlpha(pixel) < 255; });
}

// JPEG knows neither motion nor transparency.
static bool isForJpeg(QByteArray picture)
{
    QBuffer buffer(&picture);
    QImageReader reader(&buffer);
    return reader.imageCount() <= 1 && !isTransparentSomewhere(reader.read());
}

static QString jpegNameOf(const QString& name)
{
    const auto dot = name.lastIndexOf(u'.');
    return dot < 0 ? u"jpg"_s : name.first(dot) + u".jpg"_s;
}

Task<PlatformAbstractFile> convertImageAttachment(PlatformAbstractFile file)
{
    static const QStringList extensions{u"jpg"_s, u"jpeg"_s, u"png"_s, u"webp"_s};
    if (!extensions.contains(file.extension()))
        co_return file;
    const QByteArray picture = co_await runInOwnThread([=] { return contentOf(file); });
    const bool isConvertible
        = !picture.isEmpty() && co_await runInBackground([=] { return isForJpeg(picture); });
    if (!isConvertible)
        co_return file;
    const PictureResult jpeg = co_await compressImageNative(picture);
    if (!jpeg)
        logError(u"Failed to compress supported image attachment: "_s + jpeg.error().message);
    if (!jpeg || jpeg->size() > picture.size())
        co_return file;
    co_return PlatformAbstractFile{jpegNameOf(file.name), *jpeg};
}
