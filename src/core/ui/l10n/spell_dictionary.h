#pragma once

#include "core/platform/spell_dict.h"
#include "core/ui/l10n/language_repository.h"

// The spelling dictionary for the language of the interface. Loading it takes time and memory, so
// it is loaded only when the user first types.
class SpellDictionary : public KeptAlive {
    ValuePublisher<std::shared_ptr<SpellDict>> m_words{nullptr};

public:
    explicit SpellDictionary(std::shared_ptr<LanguageRepository> languages)
        : m_languages(std::move(languages))
    {
    }

    // Null while the dictionary is being loaded, or if none is installed.
    const ValueStream<std::shared_ptr<SpellDict>>& words();

private:
    Task<> read(InterfaceLanguage language);

    std::shared_ptr<LanguageRepository> m_languages;
    std::optional<Subscription> m_language;
};
