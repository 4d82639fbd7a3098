#include "core/pictures/picked_image.h"

#include "core/async/own_thread.h"
#include "core/pictures/picture_reader.h"

#include <QBuffer>

// In bytes. Phones create files of up to 60 MB. Much larger files would need too much memory.
static constexpr qint64 maxFileSize = 268'435'456;

static std::optional<PickedImage> opened(const PlatformAbstractFile& file, int previewSide)
{
    const auto device = file.open();
    if (!device || device->size() > maxFileSize || !beginsPicture(device->peek(12)))
        return std::nullopt;
    PickedImage picture{.bytes = device->readAll()};
    picture.size = picture_decoder::sizeOf(picture.bytes, PictureMaker::user);
    if (picture.size.isEmpty())
        return std::nullopt;
    const QSize preview = picture.size.boundedTo(
        picture.size.scaled(previewSide, previewSide, Qt::KeepAspectRatio));
    picture.preview = picture_decoder::part(
        picture.bytes, QRect(QPoint(), picture.size), preview.expandedTo({1, 1}));
    return picture.preview.isNull() ? std::nullopt : std::optional(picture);
}

Task<std::optional<PickedImage>> openPickedImage(PlatformAbstractFile file, int previewSide)
{
    co_return co_await runInOwnThread([=] { return opened(file, previewSide); });
}

Task<QImage> partOfPickedImage(QByteArray bytes, QRect part, QSize size)
{
    co_return co_await runInBackground([=] { return picture_decoder::part(bytes, part, size); });
}

Task<QByteArray> cropAndScaleImage(QByteArray bytes, QRect part, QSize size)
{
    co_return co_await runInBackground([=] {
        QByteArray file;
        QBuffer buffer(&file);
        picture_decoder::part(bytes, part, size).save(&buffer, "PNG");
        return file;
    });
}
