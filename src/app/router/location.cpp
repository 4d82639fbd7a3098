/*
 * Converts between location strings and their decoded segments and values. Splitting comes before
 * decoding, so an encoded separator stays part of its value: "/a%2Fb" has the one segment "a/b",
 * which pathOf() encodes again.
 */
#include "app/router/location.h"

#include <QUrl>

using namespace Qt::StringLiterals;

static QString encode(const QString& text)
{
    return QString::fromLatin1(QUrl::toPercentEncoding(text));
}

static QString decode(QStringView text)
{
    return QUrl::fromPercentEncoding(text.toUtf8());
}

Location parseLocation(const QString& location)
{
    const qsizetype end = location.indexOf(u'?');
    Location parsed;
    // Without a query, `end` is -1, and left(-1) returns the whole string.
    for (const auto segment : QStringView(location).left(end).split(u'/', Qt::SkipEmptyParts))
        parsed.segments.append(decode(segment));
    if (end < 0)
        return parsed;
    for (const auto entry : QStringView(location).mid(end + 1).split(u'&', Qt::SkipEmptyParts)) {
        const qsizetype equals = entry.indexOf(u'=');
        const auto value = equals < 0 ? QStringView() : entry.mid(equals + 1);
        parsed.query.insert(decode(entry.left(equals)), decode(value));
    }
    return parsed;
}

QString pathOf(const Location& location)
{
    QString path;
    for (const QString& segment : location.segments)
        path += u'/' + encode(segment);
    return path.isEmpty() ? u"/"_s : path;
}

QString locationFor(const QString& path, QMap<QString, QString> values)
{
    Location location = parseLocation(path);
    for (QString& segment : location.segments) {
        // take() also removes the value, so that only the rest reaches the query: "/chat/:id" with
        // id=15 and messageId=1a becomes "/chat/15?messageId=1a".
        if (segment.startsWith(u':'))
            segment = values.take(segment.mid(1));
    }
    QString query;
    for (const auto& [name, value] : values.asKeyValueRange())
        query += (query.isEmpty() ? u'?' : u'&') + encode(name) + u'=' + encode(value);
    return pathOf(location) + query;
}
