#pragma once

#include "core/platform/spell_dict.h"
#include "core/text/text_search.h"

#include <QHash>

// Finds the words of a text that a dictionary doesn't contain. Ignores emoticons and links.
class SpellChecker {
public:
    explicit SpellChecker(std::shared_ptr<SpellDict> words)
        : m_words(std::move(words))
    {
    }

    std::vector<TextRange> misspeltWords(const QString& text);

private:
    // Also accepts a word that the dictionary contains in lower case.
    bool isKnown(const QString& word);

    std::shared_ptr<SpellDict> m_words;
    QHash<QString, bool> m_known; // earlier results
};
