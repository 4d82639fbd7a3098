/*
 * Answers requests for link previews and draws or scales the pictures that they show. A link is
 * first tried as a link to a file on a drive and then compared with a fixed list of pages. The
 * preview contains the address of a thumbnail or of drawn crayons, with the size in its "dim"
 * parameter, and the client fetches it with a second request to the routes below.
 */
#include "services.h"

#include <QBuffer>
#include <QImageReader>
#include <QJsonArray>
#include <QPainter>

using namespace Qt::StringLiterals;

namespace {

// A simulated web page. Previews exist only for these pages and for files on drives.
struct Page {
    const char* address;
    const char* type;
    const char* title;
    // The size of the drawn picture as "width x height" without spaces, in the form that
    // sizeFrom() reads. Null means a preview without a picture.
    const char* picture = nullptr;
};

} // namespace

static constexpr Page pages[]{
    {"https://kredki.test/kolory", "link", "Wszystkie kolory kredek", "1200x630"},
    {"https://kredki.test/regulamin", "link", "Regulamin zakładu"},
    {"https://filmy.test/watch?v=kredki", "video", "Jak powstaje kredka?", "1280x720"},
};

static Reply replyWith(const QImage& picture, const char* format)
{
    Reply reply{.type = QByteArray("image/") + format, .body = {}};
    // save() opens the buffer itself and writes straight into the reply's body.
    QBuffer buffer(&reply.body);
    picture.save(&buffer, format, 85);
    return reply;
}

// Reads "1200x630" as 1200 by 630. Text that is no number becomes 0, so "1200" and "1x2x3" give an
// empty size and are refused. The product is computed in 64 bits, because 100000x100000 doesn't
// fit into an int, and must stay below 50 million pixels to limit the memory for a picture.
static std::optional<QSize> sizeFrom(const QString& dim)
{
    const QSize size(dim.section(u'x', 0, 0).toInt(), dim.section(u'x', 1).toInt());
    const bool isPossible = !size.isEmpty() && qint64(size.width()) * size.height() < 50'000'000;
    return isPossible ? std::optional(size) : std::nullopt;
}

static QImage crayons(QSize size)
{
    QImage picture(size, QImage::Format_RGB32);
    QPainter painter(&picture);
    static constexpr int count = 12;
    for (int i = 0; i < count; ++i) {
        // Both edges come from the same formula, so stripes meet without gaps even if 12 doesn't
        // divide the width. At width 100 the first edges are 0, 8, 16 and 25. The limit in
        // sizeFrom() also keeps width * 12 within an int.
        const int left = size.width() * i / count;
        const int right = size.width() * (i + 1) / count;
        painter.fillRect(left, 0, right - left, size.height(), QColor::fromHsv(i * 30, 170, 230));
    }
    return picture;
}

// Returns the picture scaled to `size`. Animations are returned unchanged.
static Reply thumbnailReply(const QString& path, QSize size)
{
    QImageReader reader(path);
    reader.setDecideFormatFromContent(true);
    reader.setAutoTransform(true);
    // Scaling would keep only one frame. A count of 0 means that the format can't tell it, and
    // such a file is sent unchanged too.
    if (reader.supportsAnimation() && reader.imageCount() != 1)
        return {.type = "image/" + reader.format(), .body = {}, .file = path};
    const auto picture = reader.read();
    if (picture.isNull())
        return errorReply(404, rejected, u"This is no picture"_s);
    // JPEG has no transparency, so pictures with an alpha channel become PNG. The result fits
    // inside `size`: 4000x3000 asked for as 400x400 gives 400x300.
    return replyWith(picture.scaled(size, Qt::KeepAspectRatio, Qt::SmoothTransformation),
        picture.hasAlphaChannel() ? "png" : "jpeg");
}

static QJsonObject peekOfFile(const FileLink& link, const QString& path, const QString& host)
{
    QJsonObject peek{
        {u"type"_s, u"file"_s},
        {u"host"_s, link.host},
        {u"fileName"_s, link.name},
        {u"fileSizeInBytes"_s, QString::number(QFileInfo(path).size())},
        {u"qvDriveSavable"_s, true},
        {u"directDownloadLink"_s, link.directLink()},
    };
    QImageReader reader(path);
    reader.setDecideFormatFromContent(true);
    auto size = reader.size();
    // size() ignores the orientation stored in the file, but thumbnailReply() applies it. The bit
    // is set for each quarter turn, also for 270 degrees and the mirrored ones, so a photo stored
    // as 4000x3000 is announced as 3000x4000.
    if (reader.transformation() & QImageIOHandler::TransformationRotate90)
        size.transpose();
    // The size is empty if Qt can't read the file as a picture, and the preview then stays a plain
    // "file".
    if (!size.isEmpty()) {
        peek[u"type"_s] = u"image"_s;
        peek[u"thumbnail"_s] = u"http://%1/peeks/thumbnail/%2?dim=%3x%4"_s.arg(host, link.id)
                                   .arg(size.width())
                                   .arg(size.height());
    }
    return peek;
}

static QJsonObject peekOfPage(const Page& page, const QString& host)
{
    QJsonObject peek{
        {u"type"_s, QString::fromLatin1(page.type)},
        {u"host"_s, QUrl(QString::fromLatin1(page.address)).host()},
        {u"title"_s, QString::fromUtf8(page.title)},
    };
    if (page.picture) {
        peek[u"image"_s]
            = u"http://%1/peeks/crayons?dim=%2"_s.arg(host, QString::fromLatin1(page.picture));
    }
    return peek;
}

static QJsonObject peekOf(const Drive& drive, const QString& link, const QString& host)
{
    if (const auto fileLink = FileLink::parse(link)) {
        const auto path = drive.published(fileLink->id);
        // A file link that isn't published gives an empty object, which the route turns into an
        // empty list.
        return path.isEmpty() ? QJsonObject() : peekOfFile(*fileLink, path, host);
    }
    for (const auto& page : pages) {
        // The whole address must match, including the query.
        if (link == QString::fromLatin1(page.address))
            return peekOfPage(page, host);
    }
    return {};
}

void addPeeks(Backend& backend)
{
    backend.rest.route("GET", u"/peeks/peeks"_s, [&](const Request& request) {
        if (!backend.callerOf(request))
            return errorReply(401, notAuthorized, u"Who wants to know?"_s);
        const auto link = request.query.queryItemValue(u"url"_s, QUrl::FullyDecoded);
        auto peek = peekOf(backend.drive, link, QString::fromLatin1(request.headers.value("host")));
        QJsonArray objects;
        if (!peek.isEmpty()) {
            peek[u"link"_s] = link;
            objects.append(peek);
        }
        return jsonReply({{u"status"_s, 0}, {u"objects"_s, objects}});
    });
    backend.rest.route("GET", u"/peeks/thumbnail/(\\w+)"_s, [&](const Request& request) {
        const auto size = sizeFrom(request.query.queryItemValue(u"dim"_s));
        const auto path = backend.drive.published(request.parts[0]);
        return size && !path.isEmpty() ? thumbnailReply(path, *size)
                                       : errorReply(404, rejected, u"There is no such picture"_s);
    });
    backend.rest.route("GET", u"/peeks/crayons"_s, [](const Request& request) {
        const auto size = sizeFrom(request.query.queryItemValue(u"dim"_s));
        return size ? replyWith(crayons(*size), "png")
                    : errorReply(404, rejected, u"There is no such picture"_s);
    });
}
