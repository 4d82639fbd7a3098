#include "feature/settings/register_settings.h"

#include "core/di/registration_helper.h"
#include "feature/settings/infrastructure/stored_language_repository.h"

void registerSettings(RegistrationHelper& helper)
{
    helper.registerLazySingleton<LanguageRepository, StoredLanguageRepository>();
}
