#pragma once

#include <QTranslator>

// Sets the language of texts, dates and numbers.
class Translator {
public:
    // `languageCode` is "pl" or "en". Open views are updated by QQmlEngine::retranslate().
    void show(const QString& languageCode);

private:
    QTranslator m_texts;
};
