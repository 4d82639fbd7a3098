#pragma once

#include <QCoreApplication>
#include <QTranslator>

// While this object exists, the interface is in Polish.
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
