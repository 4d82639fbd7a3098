#pragma once

#include "core/async/task.h"

#include <QByteArray>
#include <QString>

class Hunspell;

// Checks the spelling of words in one language.
class SpellDict {
public:
    SpellDict(const QString& affixFile, const QString& wordFile);
    ~SpellDict();

    bool spellCheckWord(const QString& word);

private:
    std::unique_ptr<Hunspell> m_words;
    QByteArray m_encoding; // of the dictionary
};

// Loads the Polish dictionary for "pl" and the English one for other languages, in a background
// thread. Returns null if it isn't installed.
Task<std::shared_ptr<SpellDict>> createSpellDictionary(QString languageCode);
