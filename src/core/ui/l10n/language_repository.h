#pragma once

#include "core/async/stream.h"
#include "core/async/task.h"
#include "core/ui/l10n/interface_language.h"

// The language that the interface is in: the user's choice or, without one, the system's.
class LanguageRepository : public KeptAlive {
public:
    virtual const ValueStream<InterfaceLanguage>& current() const = 0;

    // Counts at once, and after the next start if it could be stored.
    virtual Task<> savePreferredLanguage(InterfaceLanguage language) = 0;
};
