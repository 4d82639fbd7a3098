#include "core/pictures/picture_decoder.h"

#include <QBuffer>
#include <QImageReader>
#include <QPainter>

#include <algorithm>
#include <cmath>
#include <string_view>

// A picture takes memory for each of its pixels while it is read.
static constexpr qint64 mostPixels = 50'000'000;

// Many avatars show at once, and each is served small.
static constexpr int longestAvatarSide = 2000;

static bool isAffordable(const QSize& size, PictureMaker maker)
{
    if (maker == PictureMaker::colleague)
        return std::max(size.width(), size.height()) <= longestAvatarSide;
    return maker == PictureMaker::user || qint64(size.width()) * size.height() <= mostPixels;
}

// By how it begins, empty for others. Qt would ask all its libraries for pictures instead, and so
// load them. SVG isn't among them: it can name other files.
static QByteArray formatOf(const QByteArray& picture)
{
    using namespace std::string_view_literals;
    static constexpr std::pair<std::string_view, const char*> beginnings[]{
        {"\x89PNG\r\n\x1a\n"sv, "png"},
        {"\xff\xd8\xff"sv, "jpeg"},
        {"GIF8"sv, "gif"},
        {"BM"sv, "bmp"},
        {"II*\0"sv, "tiff"},
        {"MM\0*"sv, "tiff"},
        {"\0\0\1\0"sv, "ico"},
    };
    const std::string_view bytes(picture.constData(), size_t(picture.size()));
    if (bytes.starts_with("RIFF") && bytes.substr(std::min(bytes.size(), 8uz)).starts_with("WEBP"))
        return "webp";
    for (const auto& [beginning, format] : beginnings) {
        if (bytes.starts_with(beginning))
            return format;
    }
    return {};
}

class PictureReader : public QImageReader {
public:
    explicit PictureReader(const QByteArray& picture, PictureMaker maker = PictureMaker::anybody)
    {
        m_buffer.setData(picture);
        m_buffer.open(QIODevice::ReadOnly);
        setAutoDetectImageFormat(false);
        setFormat(formatOf(picture));
        setAutoTransform(true);
        setDevice(&m_buffer);
        m_size = size();
        m_isReadable = !m_size.isEmpty() && isAffordable(m_size, maker);
    }

    bool isReadable() const { return m_isReadable; }

    QSize uprightSize() const { return isTurned() ? m_size.transposed() : m_size; }

    // Decodes only as much as the form needs.
    QImage readAs(const PictureForm& form)
    {
        const QSize whole = uprightSize();
        QRect part(QPoint(), whole);
        if (form.isCropped) {
            part.setSize(form.size.scaled(whole, Qt::KeepAspectRatio).expandedTo({1, 1}));
            part.moveCenter(QRect(QPoint(), whole).center());
            return readPart(part, form.size);
        }
        const QSize fitting = whole.scaled(form.size, Qt::KeepAspectRatio);
        return readPart(part, form.cornerRadius > 0 ? fitting : fitting.boundedTo(whole));
    }

    // Of the upright picture.
    QImage readPart(const QRect& part, const QSize& size)
    {
        const QSize target = size.expandedTo({1, 1});
        const bool isWhole = part.size() == uprightSize();
        if (!isWhole && supportsOption(QImageIOHandler::ScaledSize)
            && !supportsOption(QImageIOHandler::ClipRect))
            return readPartOfWhole(part, target);
        if (!isWhole)
            setClipRect(inFile(part));
        if (target != part.size())
            setScaledSize(isTurned() ? target.transposed() : target);
        return read();
    }

private:
    bool isTurned() const { return transformation() & QImageIOHandler::TransformationRotate90; }

    // Where a part of the upright picture lies in the file, which is mirrored before it is turned.
    QRect inFile(QRect part) const
    {
        if (isTurned()) {
            part = {
                part.y(), m_size.height() - part.x() - part.width(), part.height(), part.width()};
        }
        if (transformation() & QImageIOHandler::TransformationMirror)
            part.moveLeft(m_size.width() - part.x() - part.width());
        if (transformation() & QImageIOHandler::TransformationFlip)
            part.moveTop(m_size.height() - part.y() - part.height());
        return part;
    }

    // For files that can be read smaller, but not in part. Qt reads none of more than its limit.
    QImage readPartOfWhole(const QRect& part, const QSize& target)
    {
        const QSizeF whole = uprightSize();
        const qreal largest = allocationLimit() * 1'048'576.0 / sizeof(QRgb);
        const qreal wanted = std::max(
            qreal(target.width()) / part.width(), qreal(target.height()) / part.height());
        const qreal scale
            = std::min({wanted, 1.0, std::sqrt(largest / (whole.width() * whole.height())) * 0.99});
        setScaledSize((QSizeF(m_size) * scale).toSize().expandedTo({1, 1}));
        const QImage image = read();
        const qreal across = image.width() / whole.width();
        const qreal down = image.height() / whole.height();
        const QRect scaled(qRound(part.x() * across), qRound(part.y() * down),
            std::max(qRound(part.width() * across), 1), std::max(qRound(part.height() * down), 1));
        return image.copy(scaled & image.rect())
            .scaled(target, Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
    }

    QBuffer m_buffer;
    QSize m_size; // of the first image, as it lies in the file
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
    const bool moves
        = maker == PictureMaker::anybody && reader.supportsAnimation() && reader.imageCount() != 1;
    return {withRoundCorners(reader.readAs(form), form), moves};
}

QImage picture_decoder::part(const QByteArray& picture, const QRect& part, const QSize& size)
{
    PictureReader reader(picture, PictureMaker::user);
    return reader.isReadable() ? reader.readPart(part, size) : QImage();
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
    QImage image = m_reader->readAs(m_form);
    if (image.isNull() && m_repeats != 0) {
        m_repeats = std::max(m_repeats - 1, -1);
        begin();
        image = m_reader->readAs(m_form);
    }
    if (image.isNull())
        return std::nullopt;
    const int delay = m_reader->nextImageDelay();
    return Frame{withRoundCorners(image, m_form), delay < shortestTime ? usualTime : delay};
}
