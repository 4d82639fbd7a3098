#pragma once

#include <QCoreApplication>
#include <QTranslator>

// Shows the interface in Polish while it exists.
class PolishTexts {
public:
    PolishTexts()
    {
        if (!m_texts.load(QStringLiteral(":/i18n/orvo_pl.qm")))
            qFatal("The Polish texts are not in this program.");
        QCoreApplication::installTranslator(&m_texts);
    }
    ~PolishTexts() { QCoreApplication::removeTranslator(&m_texts); }

private:
    QTranslator m_texts;
};
