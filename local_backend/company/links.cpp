#include "company/links.h"

#include <QMimeDatabase>
#include <QRegularExpression>
#include <QUrl>

using namespace Qt::StringLiterals;

QStringList linksIn(const QString& text)
{
    // Punctuation and a closing bracket after a link don't belong to it, but a pair of brackets
    // inside it does.
    static const QString letter = uR"([-\p{L}\p{M}0-9@%_+~#&/=])"_s;
    static const QString punctuation = uR"([.:!?()\[\]]|,(?!https?://|www\.))"_s;
    static const QString brackets = uR"(\((?:%1|[.:!?,])*\)|\[(?:%1|[.:!?,])*\])"_s.arg(letter);
    static const QRegularExpression link(
        uR"((?:https?://|\bwww\.)(?>%1|%2|%3)*(?:%1|%2))"_s.arg(brackets, letter, punctuation),
        QRegularExpression::CaseInsensitiveOption);
    QStringList links;
    for (auto found = link.globalMatch(text); found.hasNext();)
        links.append(found.next().captured());
    links.removeDuplicates();
    return links;
}

QString typeOfLink(const QString& link)
{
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
