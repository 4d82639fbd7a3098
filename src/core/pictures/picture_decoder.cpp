#include "core/pictures/picture_decoder.h"

#include "core/pictures/picture_reader.h"

#include <QPainter>

#include <algorithm>

static QImage withRoundCorners(const QImage& image, const PictureForm& form)
{
    if (form.cornerRadius <= 0 || image.isNull()) {
        return image.convertToFormat(
            image.hasAlphaChannel() ? QImage::Format_ARGB32_Premultiplied : QImage::Format_RGB32);
    }
    QImage painted(image.size(), QImage::Format_ARGB32_Premultiplied);
    painted.fill(Qt::transparent);
    QPainter painter(&painted);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(Qt::NoPen);
    painter.setBrush(image);
    QRectF whole(QPointF(), form.size);
    whole.moveCenter(QRectF(image.rect()).center());
    const qreal below = form.isRoundBelow ? 0 : 2 * form.cornerRadius;
    painter.setClipRect(image.rect());
    painter.drawRoundedRect(whole.adjusted(0, 0, 0, below), form.cornerRadius, form.cornerRadius);
    return painted;
}

QSize picture_decoder::sizeOf(const QByteArray& picture, PictureMaker maker)
{
    const PictureReader reader(picture, maker);
    return reader.isReadable() ? reader.uprightSize() : QSize();
}

ShownPicture picture_decoder::decode(
    const QByteArray& picture, const PictureForm& form, PictureMaker maker)
{
    PictureReader reader(picture, maker);
    if (!reader.isReadable())
        return {};
    ShownPicture shown{.size = reader.uprightSize()};
    if (form.size.isEmpty())
        return shown;
    shown.moves = maker == PictureMaker::anybody && pixelsOf(shown.size) <= maxMovingPixels
        && reader.supportsAnimation() && reader.imageCount() != 1;
    shown.image = withRoundCorners(reader.readAs(form), form);
    return shown;
}

QImage picture_decoder::part(const QByteArray& picture, const QRect& part, const QSize& size)
{
    PictureReader reader(picture, PictureMaker::user);
    return reader.isReadable() ? reader.readPart(part, size) : QImage();
}

PictureFrames::PictureFrames(const QByteArray& picture, const QSize& size, const PictureForm& form)
    : m_picture(picture)
    , m_size(size)
    , m_form(form)
{
}

PictureFrames::~PictureFrames() = default;

void PictureFrames::begin()
{
    m_reader = std::make_unique<PictureReader>(m_picture);
}

std::optional<PictureFrames::Frame> PictureFrames::next()
{
    // In milliseconds. An image with a duration below `minTime` is shown for `usualTime`, as in
    // other programs.
    static constexpr int minTime = 20;
    static constexpr int usualTime = 100;

    if (!m_reader) {
        begin();
        m_repeats = m_reader->loopCount();
    }
    if (!m_reader->isReadable() || m_reader->uprightSize() != m_size)
        return std::nullopt; // the picture has changed since its size was read
    QImage image = m_reader->readAs(m_form);
    if (image.isNull() && m_repeats != 0) {
        m_repeats = std::max(m_repeats - 1, -1);
        begin();
        image = m_reader->readAs(m_form);
    }
    if (image.isNull())
        return std::nullopt;
    const int delay = m_reader->nextImageDelay();
    return Frame{withRoundCorners(image, m_form), delay < minTime ? usualTime : delay};
}
