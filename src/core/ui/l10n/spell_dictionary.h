#pragma once

#include "core/platform/spell_dict.h"
#include "core/ui/l10n/language_repository.h"

// The words of the language that the interface is in. They take time and memory, so they are read
// when somebody first writes.
class SpellDictionary : public KeptAlive {
    ValuePublisher<std::shared_ptr<SpellDict>> m_words{nullptr};

public:
    explicit SpellDictionary(std::shared_ptr<LanguageRepository> languages)
        : m_languages(std::move(languages))
    {
    }

    // Nothing while they are read, or when they are not installed.
    const ValueStream<std::shared_ptr<SpellDict>>& words();

private:
    Task<> read(InterfaceLanguage language);

    std::shared_ptr<LanguageRepository> m_languages;
    std::optional<Subscription> m_language;
};
