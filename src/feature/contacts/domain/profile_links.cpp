#include "feature/contacts/domain/profile_links.h"

#include <QRegularExpression>

using namespace Qt::StringLiterals;

QUrl websiteAddress(const QString& written)
{
    // In "example.com:80" the digits are a port, and there is no scheme.
    static const QRegularExpression scheme(u"^[A-Za-z][A-Za-z0-9+.-]*:(?!\\d)"_s);
    const QString text = written.trimmed();
    const QUrl address(scheme.match(text).hasMatch() ? text : u"https://"_s + text);
    const bool isWebPage = address.scheme() == u"https" || address.scheme() == u"http";
    return isWebPage && !address.host().isEmpty() ? address : QUrl();
}

QUrl mailAddress(const QString& written)
{
    const QString text = written.trimmed();
    if (text.isEmpty())
        return {};
    return QUrl(u"mailto:"_s + QString::fromLatin1(QUrl::toPercentEncoding(text, "@")));
}
