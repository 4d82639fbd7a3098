#include "core/di/feature_registration.h"
#include "feature/authentication/domain/account_migration.h"
#include "feature/authentication/domain/company_worker.h"
#include "feature/authentication/domain/first_run_detector.h"
#include "feature/authentication/infrastructure/announced_sign_out.h"
#include "feature/authentication/infrastructure/qv_authentication_service.h"
#include "feature/authentication/infrastructure/stored_sign_in_settings.h"
#include "feature/authentication/infrastructure/stored_user_session.h"

using namespace Qt::StringLiterals;

void registerAuthentication(FeatureRegistration& feature)
{
    RegistrationHelper& helper = feature.program;
    helper.registerLazySingleton<CredentialsStore>();
    helper.registerLazySingleton<SignOutReasonHolder>();
    helper.registerLazySingleton<ForcedSignOut, AnnouncedSignOut>();
    helper.registerLazySingleton<FirstRunDetector>();
    helper.registerLazySingleton<SignInSettingsStore, StoredSignInSettings>();
    helper.registerLazySingleton<UserSessionStore, StoredUserSession>();
    helper.registerLazySingleton<UserStatusSender, QVUserStatusSender>();

    helper.registerLazySingleton<AuthenticationService>([](ServiceContainer& container) {
        const DeviceVerificationApiClient deviceVerification{apiHttpClient(
            container, u"twoFactorAuthenticationApiClientBaseUrl"_s, ApiHeader::accept)};
        return std::make_shared<QVAuthenticationService>(container.resolve<QVClient>(),
            container.resolve<LastMessageIdStore>(), container.resolve<UserDatabases>(),
            container.resolve<InstallationIdentityStore>(), container.resolve<SecureKeyStore>(),
            deviceVerification);
    });
    helper.registerLazySingleton<AccountMigrationRepository>([](ServiceContainer& container) {
        return std::make_shared<AccountMigrationRepository>(
            apiHttpClient(container, u"organizationApiClientBaseUrl"_s, ApiHeader::accept),
            container.resolve<InstallationIdentityStore>());
    });
    helper.registerLazySingleton<CompanyWorkerRepository>([](ServiceContainer& container) {
        return std::make_shared<CompanyWorkerRepository>(apiHttpClient(
            container, u"organizationUserUnauthorizedApiClient"_s, ApiHeader::accept));
    });
}
