#include "core/platform/language_data_service.h"

using namespace Qt::StringLiterals;

QStringList LanguageDataService::languageCodesOf(const QLocale& locale)
{
    QStringList codes;
    for (const QString& name : locale.uiLanguages())
        codes.append(name.section(u'-', 0, 0));
    codes.removeDuplicates();
    return codes;
}

QString GetLanguageCodeUseCase::operator()() const
{
    for (const QString& code : languages->systemLanguages.value()) {
        if (code == u"pl" || code == u"en")
            return code;
    }
    return u"en"_s;
}
