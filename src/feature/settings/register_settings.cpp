#include "core/di/feature_registration.h"
#include "feature/settings/domain/collected_licenses.h"
#include "feature/settings/infrastructure/rest_account_settings.h"

using namespace Qt::StringLiterals;

void registerSettings(FeatureRegistration& feature)
{
    feature.program.registerLazySingleton<CollectedLicenses>();
    feature.forUser([](RegistrationHelper& user) {
        user.registerLazySingleton<AccountSettings>();
        user.registerLazySingleton<AccountSettingsRepository>([](ServiceContainer& services) {
            return std::make_shared<RestAccountSettings>(
                apiHttpClient(services, u"accountSettingsBaseUrl"_s,
                    ApiHeader::authorization | ApiHeader::accept),
                *services.resolve<SignedInUser>());
        });
    });
}
