#include "core/api/service_language.h"

#include <QLocale>

QString serviceLanguage()
{
    return QLocale().language() == QLocale::Polish ? QStringLiteral("pl") : QStringLiteral("en");
}
