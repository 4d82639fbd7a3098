/*
 * Converts between the interface languages and their codes, and picks a default from the system's
 * settings.
 */
#include "core/ui/l10n/interface_language.h"

#include <QLocale>

using namespace Qt::StringLiterals;

QString languageCode(InterfaceLanguage language)
{
    return language == InterfaceLanguage::pl ? u"pl"_s : u"en"_s;
}

// An unknown or empty code gives nullopt, so that the caller can choose its own default.
std::optional<InterfaceLanguage> languageOfCode(const QString& code)
{
    if (code == u"pl")
        return InterfaceLanguage::pl;
    if (code == u"en")
        return InterfaceLanguage::en;
    return std::nullopt;
}

InterfaceLanguage systemInterfaceLanguage()
{
    // The first entry is the language that the user prefers most: "pl-PL" gives Polish, "de-DE"
    // English. An empty list gives English too.
    const QLocale preferred(QLocale::system().uiLanguages().value(0));
    return preferred.language() == QLocale::Polish ? InterfaceLanguage::pl : InterfaceLanguage::en;
}
