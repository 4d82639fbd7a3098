#include "core/platform/web_pages.h"

QUrl productPage(const QString& path)
{
    return QUrl(QStringLiteral("https://" ORVO_PRODUCT_SITE) + path);
}

QUrl servicePage(const QString& path)
{
    return QUrl(QStringLiteral("https://" ORVO_SERVICE_SITE) + path);
}
