#pragma once

#include "core/async/stream.h"
#include "core/async/task.h"
#include "core/ui/l10n/interface_language.h"

// The language of the interface: the user's choice or, without one, the system's language.
class LanguageRepository : public KeptAlive {
public:
    virtual const ValueStream<InterfaceLanguage>& watchInterfaceLanguage() const = 0;

    // Switches between Polish and English.
    Task<> switchInterfaceLanguage()
    {
        const bool isPolish = watchInterfaceLanguage().value() == InterfaceLanguage::pl;
        return savePreferredLanguage(isPolish ? InterfaceLanguage::en : InterfaceLanguage::pl);
    }

    // The language changes at once. If the choice can't be stored, it is lost at the next start.
    virtual Task<> savePreferredLanguage(InterfaceLanguage language) = 0;
};
