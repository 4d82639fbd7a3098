#include "core/pictures/picture_reader.h"

#include <QtEndian>

#include <algorithm>
#include <array>
#include <cmath>
#include <string_view>

using namespace std::string_view_literals;

// Decoding needs memory for each pixel.
static constexpr qint64 maxPixels = 50'000'000;
static constexpr qint64 maxOwnPixels = 200'000'000;

// In pixels. The service delivers smaller avatars. A larger one would need too much memory, because
// many avatars are shown at once.
static constexpr int maxAvatarSide = 2000;

// A progressive JPEG file has several scans. Each covers all pixels, which stay in memory until the
// last scan.
static constexpr int maxScans = 100;
static constexpr qint64 maxScannedPixels = 12'500'000;

static constexpr auto pngBeginning = "\x89PNG\r\n\x1a\n"sv;

// Detects the format by the first bytes. Empty for unsupported formats. Qt's own detection would
// load all its plugins for pictures. SVG isn't supported, because it can refer to other files.
static QByteArray formatOf(const QByteArray& picture, PictureMaker maker)
{
    static constexpr std::pair<std::string_view, const char*> beginnings[]{
        {pngBeginning, "png"},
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
    const auto found = std::ranges::find_if(
        beginnings, [&](const auto& known) { return bytes.starts_with(known.first); });
    QByteArray format = found == std::end(beginnings) ? "" : found->second;
    // The TIFF library logs each error that it finds, and a file can contain millions.
    if (format == "tiff" && maker != PictureMaker::user)
        return {};
    // An icon file can contain a PNG file, which Qt would decode without the checks for PNG.
    if (format == "ico" && bytes.contains(pngBeginning))
        return {};
    return format;
}

// Compressed texts may expand to gigabytes, even if only the picture's size is read.
static QByteArray withoutTexts(const QByteArray& png)
{
    static constexpr std::array texts{"tEXt"sv, "zTXt"sv, "iTXt"sv};
    static constexpr qsizetype frame = 12; // length, name and checksum of a chunk
    QByteArray result;
    qsizetype done = 0;
    for (qsizetype begin = pngBeginning.size(); begin + frame <= png.size();) {
        const char* chunk = png.constData() + begin;
        const qsizetype end = std::min(begin + frame + qFromBigEndian<quint32>(chunk), png.size());
        if (std::ranges::find(texts, std::string_view(chunk + 4, 4)) != texts.end()) {
            result.append(png.constData() + done, begin - done);
            done = end;
        }
        begin = end;
    }
    return done == 0 ? png : result.append(png.constData() + done, png.size() - done);
}

static int countScans(const QByteArray& jpeg)
{
    int scans = 0;
    for (qsizetype i = jpeg.indexOf('\xff', 2); i >= 0; i = jpeg.indexOf('\xff', i)) {
        while (i < jpeg.size() && jpeg[i] == '\xff')
            ++i;
        const auto marker = uchar(i < jpeg.size() ? jpeg[i++] : 0xd9);
        if (marker == 0xd9) // end of the picture
            break;
        if (marker <= 0x01 || (marker >= 0xd0 && marker <= 0xd8)) // a marker without data
            continue;
        scans += marker == 0xda;
        if (i + 2 > jpeg.size())
            break;
        i += qFromBigEndian<quint16>(jpeg.constData() + i);
    }
    return scans;
}

static qint64 maxPixelsOf(const QByteArray& picture, const QByteArray& format, PictureMaker maker)
{
    const bool isProgressive = format == "jpeg" && countScans(picture) > 1;
    if (maker == PictureMaker::user)
        return isProgressive ? maxPixels : maxOwnPixels;
    if (format == "jpeg")
        return isProgressive ? maxScannedPixels : maxPixels;
    // Qt scales a PNG file down while reading it if it has 8-bit colours and isn't interlaced. It
    // reads all other files completely, up to its memory limit.
    const bool isPng = format == "png" && picture.size() > 28;
    const bool isDeep = isPng && picture[24] == 16;
    if (isPng && !isDeep && (picture[25] & 3) == 2 && picture[28] == 0)
        return maxPixels;
    return QImageReader::allocationLimit() * 1'048'576LL / (isDeep ? 8 : 4);
}

static bool isWithinLimits(
    const QSize& size, const QByteArray& picture, const QByteArray& format, PictureMaker maker)
{
    if (format == "jpeg" && countScans(picture) > maxScans)
        return false;
    if (maker == PictureMaker::colleague)
        return std::max(size.width(), size.height()) <= maxAvatarSide;
    return pixelsOf(size) <= maxPixelsOf(picture, format, maker);
}

bool beginsPicture(const QByteArray& bytes)
{
    return !formatOf(bytes, PictureMaker::user).isEmpty();
}

PictureReader::PictureReader(const QByteArray& picture, PictureMaker maker)
{
    const QByteArray format = formatOf(picture, maker);
    m_buffer.setData(format == "png" ? withoutTexts(picture) : picture);
    m_buffer.open(QIODevice::ReadOnly);
    setAutoDetectImageFormat(false);
    setFormat(format);
    setAutoTransform(true);
    setDevice(&m_buffer);
    m_size = size();
    m_isReadable = !m_size.isEmpty() && isWithinLimits(m_size, picture, format, maker);
}

QImage PictureReader::readAs(const PictureForm& form)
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

// Rounds the part so that Qt can decode a JPEG file at an eighth, a quarter or half of its size.
// This moves the edges by less than a pixel of the result.
static QRect inWholeBlocks(const QRect& part, const QSize& scaled)
{
    const int scale = std::min(part.width() / scaled.width(), part.height() / scaled.height());
    const int block = scale < 2 ? 1 : scale < 4 ? 2 : scale < 8 ? 4 : 8;
    const auto whole = [block](int length) { return length / block * block; };
    return {whole(part.x()), whole(part.y()), whole(part.width()), whole(part.height())};
}

QImage PictureReader::readPart(const QRect& part, const QSize& size)
{
    const QSize target = size.expandedTo({1, 1});
    const bool isWhole = part.size() == uprightSize();
    if (!isWhole && supportsOption(QImageIOHandler::ScaledSize)
        && !supportsOption(QImageIOHandler::ClipRect))
        return readPartOfWhole(part, target);
    const QSize scaled = isTurned() ? target.transposed() : target;
    if (!isWhole)
        setClipRect(inWholeBlocks(inFile(part), scaled));
    if (target != part.size())
        setScaledSize(scaled);
    return read();
}

// Converts a part of the upright picture to the file's coordinates. Qt mirrors the file's picture
// before it rotates it.
QRect PictureReader::inFile(QRect part) const
{
    if (isTurned())
        part = {part.y(), m_size.height() - part.x() - part.width(), part.height(), part.width()};
    if (transformation() & QImageIOHandler::TransformationMirror)
        part.moveLeft(m_size.width() - part.x() - part.width());
    if (transformation() & QImageIOHandler::TransformationFlip)
        part.moveTop(m_size.height() - part.y() - part.height());
    return part;
}

// For formats that Qt can scale but not clip while reading. The scaled picture must not exceed Qt's
// memory limit.
QImage PictureReader::readPartOfWhole(const QRect& part, const QSize& target)
{
    const QSizeF whole = uprightSize();
    const qreal maxScaledPixels = allocationLimit() * 1'048'576.0 / sizeof(QRgb);
    const qreal requiredScale
        = std::max(qreal(target.width()) / part.width(), qreal(target.height()) / part.height());
    const qreal scale = std::min(
        {requiredScale, 1.0, std::sqrt(maxScaledPixels / (whole.width() * whole.height())) * 0.99});
    setScaledSize((QSizeF(m_size) * scale).toSize().expandedTo({1, 1}));
    const QImage image = read();
    const qreal across = image.width() / whole.width();
    const qreal down = image.height() / whole.height();
    const QRect scaled(qRound(part.x() * across), qRound(part.y() * down),
        std::max(qRound(part.width() * across), 1), std::max(qRound(part.height() * down), 1));
    return image.copy(scaled & image.rect())
        .scaled(target, Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
}
