#include "core/di/feature_registration.h"
#include "feature/registration/domain/company_account.h"
#include "feature/registration/domain/industry.h"

using namespace Qt::StringLiterals;

void registerRegistration(FeatureRegistration& feature)
{
    RegistrationHelper& helper = feature.program;
    helper.registerLazySingleton<CompanyAccountRepository>([](ServiceContainer& container) {
        return std::make_shared<CompanyAccountRepository>(
            apiHttpClient(container, u"registrationApiClientBaseUrl"_s, ApiHeader::accept),
            container.resolve<InstallationIdentityStore>());
    });
    helper.registerLazySingleton<DictionaryRepository>([](ServiceContainer& container) {
        return std::make_shared<DictionaryRepository>(apiHttpClient(container,
            u"keysteadApiClientBaseUrl"_s, ApiHeader::accept | ApiHeader::contentLanguage));
    });
}
