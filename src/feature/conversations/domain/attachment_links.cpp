/*
 * Sorts links into images, videos, web pages, files and unknown ones without opening them.
 * classifyAttachmentLink() looks up the type of the last path segment with mimeTypeOfName() and
 * then applies its tests in order; the first match decides.
 */
#include "feature/conversations/domain/attachment_links.h"

#include <QMimeDatabase>
#include <QUrl>

using namespace Qt::StringLiterals;

// Every entry needs a space on both sides, even the first and the last, because isHostName()
// searches for the label together with its spaces. Otherwise "o" would be found in "com".
static constexpr QLatin1StringView knownDomains(
    " "
    "com pl net org io dev tech info biz name pro mobi co me us uk ca de jp fr au ru ch it nl "
    "se no es mil edu gov int ac ad ae af ag ai al am an ao aq ar as at aw az ba bb bd be bf "
    "bg bh bi bj bm bn bo br bs bt bv bw by bz cc cd cf cg ci ck cl cm cn cr cs cu cv cx cy "
    "cz dj dk dm do dz ec ee eg eh er et fi fj fk fm fo ga gb gd ge gf gh gi gl gm gn gp gq "
    "gr gs gt gu gw gy hk hm hn hr ht hu id ie il in iq ir is jm jo ke kg kh ki km kn kp kr "
    "kw ky kz la lb lc li lk lr ls lt lu lv ly ");

QString mimeTypeOfName(const QString& name)
{
    const qsizetype dot = name.lastIndexOf(u'.');
    const bool hasExtension = dot >= 0 && dot < name.size() - 1;
    // "photo.JPG" is looked up as "x.jpg", and "png" as "x.png". A dot at the very end doesn't
    // count as the start of an extension.
    const QString extension = hasExtension ? name.mid(dot + 1).toLower() : name;
    return QMimeDatabase()
        .mimeTypeForFile(u"x."_s + extension, QMimeDatabase::MatchExtension)
        .name();
}

// Recognizes host names such as www.example.com, which users write without "https://".
static bool isHostName(const QStringList& labels)
{
    static const QStringList firstLabels{u"www"_s, u"m"_s, u"mobile"_s, u"my"_s, u"web"_s};
    return labels.size() >= 2 && firstLabels.contains(labels.first().toLower())
        && knownDomains.contains(u' ' + labels.last().toLower() + u' ');
}

MessageAttachment classifyAttachmentLink(const QString& text)
{
    const QUrl url(text);
    const QString segment = url.fileName();
    if (segment.isEmpty())
        return {text, url.host().isEmpty() ? PeekType::unknown : PeekType::link};

    const QString type = mimeTypeOfName(segment);
    const QStringList labels = segment.split(u'.');
    if (type.startsWith(u"image"))
        return {text, PeekType::image};
    if (segment == u"watch" || type.startsWith(u"video"))
        return {text, PeekType::video};
    if (type.startsWith(u"text/html") || labels.last().toLower() == u"html")
        return {text, PeekType::link};
    if (isHostName(labels))
        return {u"https://"_s + text, PeekType::link};
    if (labels.size() >= 2)
        return {text, PeekType::file};
    return {text, url.host().isEmpty() ? PeekType::unknown : PeekType::link};
}
