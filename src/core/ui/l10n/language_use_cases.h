/*
 * Callable objects for the interface language, each of which shares the ownership of its
 * LanguageRepository.
 */
#pragma once

#include "core/ui/l10n/language_repository.h"

#include <memory>

struct WatchInterfaceLanguageUseCase {
    std::shared_ptr<LanguageRepository> languages;

    const ValueStream<InterfaceLanguage>& operator()() const { return languages->current(); }
};

// Turns Polish into English and English into Polish.
struct SwitchInterfaceLanguageUseCase {
    std::shared_ptr<LanguageRepository> languages;

    Task<> operator()() const
    {
        const bool isPolish = languages->current().value() == InterfaceLanguage::pl;
        // The task is returned as it is, so the caller decides whether to wait until the choice is
        // stored.
        return languages->savePreferredLanguage(
            isPolish ? InterfaceLanguage::en : InterfaceLanguage::pl);
    }
};
