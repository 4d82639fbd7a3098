#pragma once

#include "core/platform/spell_dict.h"
#include "core/text/text_search.h"

#include <QHash>

// Finds the words of a text that a dictionary doesn't know. Emoticons and links are no words.
class SpellChecker {
public:
    explicit SpellChecker(std::shared_ptr<SpellDict> words)
        : m_words(std::move(words))
    {
    }

    std::vector<TextRange> misspeltWords(const QString& text);

private:
    // As it is written or in lower case.
    bool isKnown(const QString& word);

    std::shared_ptr<SpellDict> m_words;
    QHash<QString, bool> m_known; // asked for before
};
