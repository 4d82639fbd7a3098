#include "core/di/feature_registration.h"
#include "feature/authentication/domain/account_migration.h"
#include "feature/authentication/domain/change_password_use_case.h"
#include "feature/authentication/domain/company_worker.h"
#include "feature/authentication/domain/first_run_detector.h"
#include "feature/authentication/infrastructure/announced_sign_out.h"
#include "feature/authentication/infrastructure/credentials_store.h"
#include "feature/authentication/infrastructure/device_verification_api_client.h"

using namespace Qt::StringLiterals;

void registerAuthentication(FeatureRegistration& feature)
{
    RegistrationHelper& helper = feature.program;
    helper.registerLazySingleton<CredentialsStore>();
    helper.registerLazySingleton<SignOutReasonHolder>();
    helper.registerLazySingleton<ForcedSignOut, AnnouncedSignOut>();
    helper.registerLazySingleton<FirstRunDetector>();
    helper.registerLazySingleton<SignInSettingsStore>();
    helper.registerLazySingleton<UserSessionStore>();
    helper.registerLazySingleton<UserStatusSender>();

    helper.registerLazySingleton<DeviceVerificationApiClient>([](ServiceContainer& container) {
        return std::make_shared<DeviceVerificationApiClient>(apiHttpClient(
            container, u"twoFactorAuthenticationApiClientBaseUrl"_s, ApiHeader::accept));
    });
    helper.registerLazySingleton<AuthenticationService>();
    helper.registerLazySingleton<AccountMigrationRepository>([](ServiceContainer& container) {
        return std::make_shared<AccountMigrationRepository>(
            apiHttpClient(container, u"organizationApiClientBaseUrl"_s, ApiHeader::accept),
            container.resolve<InstallationIdentityStore>());
    });
    helper.registerLazySingleton<CompanyWorkerRepository>([](ServiceContainer& container) {
        return std::make_shared<CompanyWorkerRepository>(apiHttpClient(
            container, u"organizationUserUnauthorizedApiClient"_s, ApiHeader::accept));
    });
    feature.inSession<StoreProvenPasswordUseCase>(SessionStep::upkeep);
}
