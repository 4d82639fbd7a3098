/*
 * Registers the licences once for the whole program, and the account settings for each user. The
 * licences don't depend on an account.
 */
#include "core/di/feature_registration.h"
#include "feature/settings/domain/account_settings.h"
#include "feature/settings/domain/collected_licenses.h"

using namespace Qt::StringLiterals;

void registerSettings(FeatureRegistration& feature)
{
    feature.program.registerLazySingleton<CollectedLicenses>();
    feature.forUser([](RegistrationHelper& user) {
        user.registerLazySingleton<AccountSettings>();
        // The repository holds the signed-in user, so it can't be shared between accounts.
        user.registerLazySingleton<AccountSettingsRepository>([](ServiceContainer& services) {
            return std::make_shared<AccountSettingsRepository>(
                apiHttpClient(services, u"accountSettingsBaseUrl"_s,
                    ApiHeader::authorization | ApiHeader::accept),
                *services.resolve<SignedInUser>());
        });
    });
}
