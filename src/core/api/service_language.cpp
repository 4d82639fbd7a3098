#include "core/api/service_language.h"

#include <QLocale>

QString serviceLanguage()
{
    for (const QString& language : QLocale::system().uiLanguages()) {
        const QString code = language.section(u'-', 0, 0);
        if (code == u"en" || code == u"pl")
            return code;
    }
    return QStringLiteral("en");
}
