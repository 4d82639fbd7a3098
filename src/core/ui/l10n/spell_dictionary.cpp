/*
 * Subscribes to the interface language at the first call of words(), and from then on loads a
 * dictionary for each language that is reported.
 */
#include "core/ui/l10n/spell_dictionary.h"

const ValueStream<std::shared_ptr<SpellDict>>& SpellDictionary::words()
{
    if (!m_language) {
        m_language = m_languages->watchInterfaceLanguage().subscribe(
            [this](InterfaceLanguage language) { std::ignore = read(language); });
    }
    return m_words;
}

Task<> SpellDictionary::read(InterfaceLanguage language)
{
    const auto words = co_await createSpellDictionary(languageCode(language));
    // The language may have changed during the loading. If Polish words arrive after a switch to
    // English, they are dropped and can't replace the English ones.
    if (language == m_languages->watchInterfaceLanguage().value())
        m_words.set(words);
}
