#pragma once

#include "core/async/stream.h"
#include "core/async/task.h"
#include "core/ui/l10n/interface_language.h"

// The language that the interface is in: the user's choice or, without one, the system's.
class LanguageRepository : public KeptAlive {
public:
    virtual const ValueStream<InterfaceLanguage>& watchInterfaceLanguage() const = 0;

    // Turns Polish into English and English into Polish.
    Task<> switchInterfaceLanguage()
    {
        const bool isPolish = watchInterfaceLanguage().value() == InterfaceLanguage::pl;
        return savePreferredLanguage(isPolish ? InterfaceLanguage::en : InterfaceLanguage::pl);
    }

    // Counts at once, and after the next start if it could be stored.
    virtual Task<> savePreferredLanguage(InterfaceLanguage language) = 0;
};
