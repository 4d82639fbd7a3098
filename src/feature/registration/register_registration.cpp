#include "core/di/feature_registration.h"
#include "feature/registration/infrastructure/rest_company_accounts.h"
#include "feature/registration/infrastructure/rest_dictionary.h"

using namespace Qt::StringLiterals;

void registerRegistration(FeatureRegistration& feature)
{
    RegistrationHelper& helper = feature.program;
    helper.registerLazySingleton<CompanyAccountRepository>([](ServiceContainer& container) {
        return std::make_shared<RestCompanyAccounts>(
            apiHttpClient(container, u"registrationApiClientBaseUrl"_s, ApiHeader::accept),
            container.resolve<InstallationIdentityStore>());
    });
    helper.registerLazySingleton<DictionaryRepository>([](ServiceContainer& container) {
        return std::make_shared<RestDictionary>(apiHttpClient(container,
            u"keysteadApiClientBaseUrl"_s, ApiHeader::accept | ApiHeader::contentLanguage));
    });
}
