/*
 * A LanguageRepository that is backed by the preferences. Readers get the value in memory, and
 * only a save writes to the store.
 */
#pragma once

#include "core/platform/stores/preferences_store.h"
#include "core/ui/l10n/language_repository.h"

class StoredLanguageRepository : public LanguageRepository {
public:
    explicit StoredLanguageRepository(std::shared_ptr<PreferencesStore> preferences);

    const ValueStream<InterfaceLanguage>& watchInterfaceLanguage() const override
    {
        return m_current;
    }
    Task<> savePreferredLanguage(InterfaceLanguage language) override;

private:
    /* Must stay above m_current, whose initial value is read through this pointer. */
    std::shared_ptr<PreferencesStore> m_preferences;
    ValuePublisher<InterfaceLanguage> m_current;
};
