/*
 * Finds the web addresses in a text, and sorts a link into a type by its file name alone, without
 * opening it.
 */
#include "company/links.h"

#include "core/text/web_addresses.h"

#include <QMimeDatabase>
#include <QUrl>

using namespace Qt::StringLiterals;

QStringList linksIn(const QString& text)
{
    QStringList links;
    for (const QStringView address : webAddressesIn(text))
        links.append(address.toString());
    links.removeDuplicates();
    return links;
}

QString typeOfLink(const QString& link)
{
    // Without a scheme, QUrl would take "example.com" for a path, and the host would pass for a
    // file name.
    const QUrl url(link.contains(u"://"_s) ? link : u"https://"_s + link);
    const auto name = url.fileName();
    const auto type = QMimeDatabase().mimeTypeForFile(name, QMimeDatabase::MatchExtension).name();
    for (const auto& known : {u"image"_s, u"video"_s}) {
        if (type.startsWith(known + u'/'))
            return known;
    }
    const bool isPage = !name.contains(u'.') || type.startsWith(u"text/html");
    return isPage ? u"link"_s : u"file"_s;
}
