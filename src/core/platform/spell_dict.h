#pragma once

#include "core/async/task.h"

#include <QByteArray>
#include <QString>

class Hunspell;

// The words of one language.
class SpellDict {
public:
    SpellDict(const QString& affixFile, const QString& wordFile);
    ~SpellDict();

    bool spellCheckWord(const QString& word);

private:
    std::unique_ptr<Hunspell> m_words;
    QByteArray m_encoding; // each dictionary has its own
};

// The Polish words for "pl", the English ones for every other language. Nothing when they are not
// installed. They are read off the UI thread.
Task<std::shared_ptr<SpellDict>> createSpellDictionary(QString languageCode);
