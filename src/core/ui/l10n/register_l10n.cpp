/*
 * Registers the language repository under its interface, so that its users don't depend on how the
 * choice is stored, and the spelling dictionary under its own type.
 */
#include "core/ui/l10n/register_l10n.h"

#include "core/di/registration_helper.h"
#include "core/ui/l10n/spell_dictionary.h"
#include "core/ui/l10n/stored_language_repository.h"

void registerL10n(RegistrationHelper& helper)
{
    helper.registerLazySingleton<LanguageRepository, StoredLanguageRepository>();
    helper.registerLazySingleton<SpellDictionary>();
}
