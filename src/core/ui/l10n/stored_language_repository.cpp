/*
 * Keeps the language in a publisher and its code in the preferences. The code is read once, at
 * construction; a missing or unknown one gives the system's language.
 */
#include "core/ui/l10n/stored_language_repository.h"

#include "core/log/log.h"

using namespace Qt::StringLiterals;

// The spelling has to stay, or choices that are already stored would no longer be found.
static const auto preferredLanguageKey = u"prefered_language"_s;

StoredLanguageRepository::StoredLanguageRepository(std::shared_ptr<PreferencesStore> preferences)
    : m_preferences(std::move(preferences))
    , m_current(languageOfCode(m_preferences->value(preferredLanguageKey).toString())
              .value_or(systemInterfaceLanguage()))
{
}

Task<> StoredLanguageRepository::savePreferredLanguage(InterfaceLanguage language)
{
    // Set before the write is awaited, so a failed write is only logged and the new language stays
    // in use.
    m_current.set(language);
    if (!co_await m_preferences->write(preferredLanguageKey, languageCode(language)))
        logError(u"The language could not be stored"_s);
}
