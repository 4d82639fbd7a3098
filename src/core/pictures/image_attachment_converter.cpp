#include "core/pictures/image_attachment_converter.h"

#include "core/async/own_thread.h"
#include "core/log/log.h"
#include "core/pictures/picture_reader.h"

#include <QImageWriter>

#include <algorithm>
#include <span>

#ifndef Q_MOC_RUN
#include <expected>
#endif

using namespace Qt::StringLiterals;

static constexpr qint64 maxPictureSize = 67'108'864;

// Empty if the file can't be read or is too large.
static QByteArray contentOf(const PlatformAbstractFile& file)
{
    const auto device = file.open();
    return device && device->size() <= maxPictureSize ? device->readAll() : QByteArray();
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

// Returns a JPEG file. Empty for animated and transparent pictures, which JPEG doesn't support.
static std::expected<QByteArray, QString> compressImageNative(const QByteArray& picture)
{
    PictureReader reader(picture, PictureMaker::user);
    if (reader.imageCount() > 1)
        return {};
    const QImage image = reader.isReadable() ? reader.read() : QImage();
    if (image.isNull())
        return std::unexpected(reader.errorString());
    if (isTransparentSomewhere(image))
        return {};
    QByteArray jpeg;
    QBuffer target(&jpeg);
    QImageWriter writer(&target, "jpeg");
    if (!writer.write(image.convertToFormat(QImage::Format_RGB32)))
        return std::unexpected(writer.errorString());
    return jpeg;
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
    if (picture.isEmpty())
        co_return file;
    const auto jpeg = co_await runInBackground([=] { return compressImageNative(picture); });
    if (!jpeg)
        logError(u"Failed to compress supported image attachment: "_s + jpeg.error());
    if (!jpeg || jpeg->isEmpty() || jpeg->size() > picture.size())
        co_return file;
    co_return PlatformAbstractFile{jpegNameOf(file.name), *jpeg};
}
