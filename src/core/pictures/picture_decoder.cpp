#include "core/pictures/picture_decoder.h"

#include <QBuffer>
#include <QImageReader>
#include <QPainter>

#include <algorithm>

// A picture takes memory for each of its pixels while it is read.
static constexpr qint64 mostPixels = 50'000'000;

// Many avatars show at once, and each is served small.
static constexpr int longestAvatarSide = 2000;

static bool isSupported(const QByteArray& format)
{
    // SVG isn't: it can name other files.
    static const QList<QByteArray> formats{
        "bmp", "gif", "ico", "jpeg", "jpg", "png", "tif", "tiff", "webp"};
    return formats.contains(format);
}

class PictureReader : public QImageReader {
public:
    explicit PictureReader(const QByteArray& picture, bool isAvatar = false)
    {
        m_buffer.setData(picture);
        m_buffer.open(QIODevice::ReadOnly);
        setDecideFormatFromContent(true);
        setAutoTransform(true);
        setDevice(&m_buffer);
        const QSize size = this->size();
        m_isReadable = isSupported(format()) && !size.isEmpty()
            && qint64(size.width()) * size.height() <= mostPixels
            && (!isAvatar || std::max(size.width(), size.height()) <= longestAvatarSide);
    }

    bool isReadable() const { return m_isReadable; }

    QSize uprightSize() const
    {
        return transformation() & QImageIOHandler::TransformationRotate90 ? size().transposed()
                                                                          : size();
    }

    // Has only as much decoded as the form needs.
    void setForm(const PictureForm& form)
    {
        QSize target = form.size;
        const QSize whole = uprightSize();
        QRect part(QPoint(), whole);
        if (form.isCropped) {
            part.setSize(form.size.scaled(whole, Qt::KeepAspectRatio).expandedTo({1, 1}));
            part.moveCenter(QRect(QPoint(), whole).center());
        } else {
            target = whole.scaled(form.size, Qt::KeepAspectRatio);
            if (form.cornerRadius <= 0)
                target = target.boundedTo(whole);
        }
        target = target.expandedTo({1, 1});
        if (uprightSize() != size()) {
            part = {part.y(), part.x(), part.height(), part.width()};
            target.transpose();
        }
        if (part.size() != size())
            setClipRect(part);
        if (target != part.size())
            setScaledSize(target);
    }

private:
    QBuffer m_buffer;
    bool m_isReadable = false;
};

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

QSize picture_decoder::sizeOf(const QByteArray& picture)
{
    const PictureReader reader(picture);
    return reader.isReadable() ? reader.uprightSize() : QSize();
}

ShownPicture picture_decoder::decode(
    const QByteArray& picture, const PictureForm& form, bool isAvatar)
{
    PictureReader reader(picture, isAvatar);
    if (!reader.isReadable())
        return {};
    reader.setForm(form);
    const bool moves = !isAvatar && reader.supportsAnimation() && reader.imageCount() != 1;
    return {withRoundCorners(reader.read(), form), moves};
}

PictureFrames::PictureFrames(const QByteArray& picture, const PictureForm& form)
    : m_picture(picture)
    , m_form(form)
{
}

PictureFrames::~PictureFrames() = default;

void PictureFrames::begin()
{
    m_reader = std::make_unique<PictureReader>(m_picture);
    if (m_reader->isReadable())
        m_reader->setForm(m_form);
}

std::optional<PictureFrames::Frame> PictureFrames::next()
{
    // Those that claim to be faster are slowed down everywhere.
    static constexpr int shortestTime = 20;
    static constexpr int usualTime = 100;

    if (!m_reader) {
        begin();
        m_repeats = m_reader->loopCount();
    }
    if (!m_reader->isReadable())
        return std::nullopt;
    QImage image = m_reader->read();
    if (image.isNull() && m_repeats != 0) {
        m_repeats = std::max(m_repeats - 1, -1);
        begin();
        image = m_reader->read();
    }
    if (image.isNull())
        return std::nullopt;
    const int delay = m_reader->nextImageDelay();
    return Frame{withRoundCorners(image, m_form), delay < shortestTime ? usualTime : delay};
}
