#include "core/di/feature_registration.h"
#include "feature/profile/domain/account_attributes.h"
#include "feature/profile/domain/own_account_repository.h"
#include "feature/profile/domain/own_presence.h"
#include "feature/profile/domain/own_profile.h"
#include "feature/profile/infrastructure/rest_wallet.h"

using namespace Qt::StringLiterals;

void registerProfile(FeatureRegistration& feature)
{
    feature.forUser([](RegistrationHelper& user) {
        user.registerLazySingleton<AccountAttributes>();
        user.registerLazySingleton<OwnPresence>();
        user.registerLazySingleton<OwnProfile>(
            [](ServiceContainer& services) {
                return std::make_shared<OwnProfile>(services.resolve<QVClient>(),
                    services.resolve<SignedInUser>(), services.resolve<PreferencesStore>(),
                    services.resolve<PublicProfileRepository>(),
                    services.resolve<ContactDirectory>());
            },
            {}, [](OwnProfile& profile) { profile.end(); });
        user.registerLazySingleton<OwnAccountRepository>([](ServiceContainer& services) {
            const ApiHeaders headers = ApiHeader::authorization | ApiHeader::accept;
            const auto service = [&](const QString& address, ApiHeaders further = {}) {
                return apiHttpClient(services, address, headers | further);
            };
            return std::make_shared<OwnAccountRepository>(
                service(u"userChannelsApiClientBaseUrl"_s, ApiHeader::contentLanguage),
                service(u"keysteadApiClientBaseUrl"_s, ApiHeader::contentLanguage),
                service(u"organizationApiClientBaseUrl"_s),
                services.resolve<SignedInUser>()->number);
        });
        user.registerLazySingleton<WalletRepository>([](ServiceContainer& services) {
            return std::make_shared<RestWallet>(
                apiHttpClient(services, u"qvWalletProfileApiClientBaseUrl"_s, ApiHeader::accept),
                apiHttpClient(services, u"qvWalletQRCodeBaseUrl"_s),
                services.resolveNamed<QString>(u"fetchQRCodeUrl"_s));
        });
    });

    // The server sends some of this data only once, right after the login.
    feature.inSession(SessionStep::people, [](ServiceContainer& services) {
        services.resolve<OwnProfile>()->start();
        return Subscription{Subscription(services.resolve<AccountAttributes>()),
            Subscription(services.resolve<OwnPresence>())};
    });
}
