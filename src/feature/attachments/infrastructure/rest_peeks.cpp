/*
 * Asks the service about a link and turns its JSON reply into peeks. getPeeks() gives readPeeks()
 * to the client as the reader of the reply, and peekFrom() builds each peek: it shortens texts,
 * drops whatever isn't a web address, settles type and file name, and derives two picture
 * addresses from the thumbnail. A malformed object throws, which rejects the whole reply and not
 * just that peek.
 */
#include "feature/attachments/infrastructure/rest_peeks.h"

#include "core/api/json_fields.h"
#include "feature/attachments/domain/file_names.h"
#include "feature/conversations/domain/attachment_links.h"

#include <QUrlQuery>

#include <cmath>

using namespace Qt::StringLiterals;

// Web pages may have titles of any length.
static constexpr qsizetype maxTextLength = 1000;

// Length of a picture's shorter side in a chat and in the large view, in pixels.
static constexpr int smallSide = 500;
static constexpr int largeSide = 2000;

static QString text(const JsonFields& object, const QString& name)
{
    return object.optionalText(name).value_or(QString()).left(maxTextLength);
}

// Other people choose the URLs of pictures and files, so only web addresses are accepted.
static QString webAddress(const JsonFields& object, const QString& name)
{
    const QString address = object.optionalText(name).value_or(QString());
    return isWebAddress(QUrl(address)) ? address : QString();
}

// The service scales a picture to the size in "dim".
static QString scaledImageUrl(QUrl address, QSize size, int shorterSide)
{
    // For 1600x1200 and a shorter side of 500 the factor is 0.4167, which gives 667x500. Small
    // pictures are scaled up: 100x50 becomes 1000x500. Neither side may be zero, which sizeIn()
    // ensures.
    const double factor = double(shorterSide) / std::min(size.width(), size.height());
    QUrlQuery query(address);
    // The old values are removed first, or the query would have each name twice.
    query.removeAllQueryItems(u"dim"_s);
    query.removeAllQueryItems(u"rotate"_s);
    query.addQueryItem(u"dim"_s,
        u"%1x%2"_s.arg(std::llround(size.width() * factor))
            .arg(std::llround(size.height() * factor)));
    query.addQueryItem(u"rotate"_s, u"auto"_s);
    address.setQuery(query);
    return address.toString(QUrl::FullyEncoded);
}

static std::optional<QSize> sizeIn(const QUrl& thumbnail)
{
    // "640x480" gives a size. An absent "dim" or sides that aren't numbers, as in "640x", give
    // nothing, and the caller falls back to the plain image. "640" and "0x480" make the reply
    // unreadable.
    const QString dim = QUrlQuery(thumbnail).queryItemValue(u"dim"_s);
    if (dim.isEmpty())
        return std::nullopt;
    const QStringList sides = dim.split(u'x');
    if (sides.size() != 2)
        throw UnreadableReplyFailure(u"a thumbnail has no two sides"_s);
    bool hasWidth = false;
    bool hasHeight = false;
    const QSize size(sides[0].toInt(&hasWidth), sides[1].toInt(&hasHeight));
    if (!hasWidth || !hasHeight)
        return std::nullopt;
    if (size.isEmpty())
        throw UnreadableReplyFailure(u"a thumbnail has no size"_s);
    return size;
}

static PeekType typeOf(const QString& name, const QString& lastSegment)
{
    static const QHash<QString, PeekType> types{{u"image"_s, PeekType::image},
        {u"file"_s, PeekType::file}, {u"video"_s, PeekType::video}, {u"link"_s, PeekType::link}};
    // The name in the link outweighs the service's type: "photo.png" is an image even if it is
    // called a file, while "logo.svg" keeps the type it was given.
    const bool isPicture = mimeTypeOfName(lastSegment).startsWith(u"image")
        && lastSegment.section(u'.', -1) != u"svg";
    return isPicture ? PeekType::image : types.value(name, PeekType::unknown);
}

static Peek peekFrom(const JsonFields& object)
{
    Peek peek{
        .link = object.text(u"link"_s),
        .host = object.text(u"host"_s),
        .title = text(object, u"title"_s),
        .fileName = text(object, u"fileName"_s),
        .directDownloadLink = webAddress(object, u"directDownloadLink"_s),
    };
    const QString lastSegment = QUrl(peek.link).fileName();
    peek.type = typeOf(object.text(u"type"_s), lastSegment);
    if (peek.fileName.isEmpty())
        peek.fileName = peek.title.isEmpty() ? lastSegment : peek.title;
    // Comes after the fallbacks, so that a title or a link's last segment used as the name loses
    // its direction marks too.
    peek.fileName = withoutDirectionMarks(peek.fileName);

    const QUrl thumbnail(webAddress(object, u"thumbnail"_s));
    if (const auto size = sizeIn(thumbnail)) {
        peek.imageUrl = scaledImageUrl(thumbnail, *size, smallSide);
        peek.previewUrl = scaledImageUrl(thumbnail, *size, largeSide);
    } else {
        // Without a size nothing can be scaled, so the chat and the large view share one address.
        peek.imageUrl = peek.previewUrl = webAddress(object, u"image"_s);
    }
    return peek;
}

QList<Peek> readPeeks(const QJsonObject& reply)
{
    const JsonFields fields(reply);
    std::ignore = fields.integer(u"status"_s);
    QList<Peek> peeks;
    for (const auto& object : fields.array(u"objects"_s))
        peeks.append(peekFrom(JsonFields(object.toObject())));
    return peeks;
}

Task<ApiResult<QList<Peek>>> RestPeeks::getPeeks(QString link, PeekAge /*age*/)
{
    // The age doesn't matter here, because each call asks the service. StoredPeeks is what tells
    // the ages apart.
    return m_service.send(
        {.method = "GET", .path = {u"peeks"_s}, .query = {{u"url"_s, link}}}, readPeeks);
}
