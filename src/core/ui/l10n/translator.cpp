/*
 * Replaces the installed translation and the default locale together, so that texts, dates and
 * numbers change to the same language.
 */
#include "core/ui/l10n/translator.h"

#include <QCoreApplication>
#include <QLocale>

using namespace Qt::StringLiterals;

void Translator::show(const QString& languageCode)
{
    QLocale::setDefault(QLocale(languageCode));
    QCoreApplication::removeTranslator(&m_texts);
    // If the file can't be loaded, no translator is installed and tr() returns the English source
    // texts.
    if (m_texts.load(u":/i18n/orvo_%1.qm"_s.arg(languageCode)))
        QCoreApplication::installTranslator(&m_texts);
}
