#pragma once

#include <QTranslator>

// Keeps texts, dates and numbers in one language.
class Translator {
public:
    // The code is "pl" or "en". Views that are open change when their engine is told to.
    void show(const QString& languageCode);

private:
    QTranslator m_texts;
};
