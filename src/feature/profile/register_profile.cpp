#include "core/di/feature_registration.h"
#include "feature/profile/domain/account_attributes.h"
#include "feature/profile/domain/own_presence.h"
#include "feature/profile/infrastructure/rest_wallet.h"

using namespace Qt::StringLiterals;

void registerProfile(FeatureRegistration& feature)
{
    feature.forUser([](RegistrationHelper& user) {
        user.registerLazySingleton<AccountAttributes>();
        user.registerLazySingleton<OwnPresence>();
        user.registerLazySingleton<WalletRepository>([](ServiceContainer& services) {
            return std::make_shared<RestWallet>(
                apiHttpClient(services, u"qvWalletProfileApiClientBaseUrl"_s),
                apiHttpClient(services, u"qvWalletQRCodeBaseUrl"_s),
                services.resolveNamed<QString>(u"fetchQRCodeUrl"_s));
        });
    });

    // The server tells some of it once only, right after the login.
    feature.inSession(SessionStep::people, [](ServiceContainer& services) {
        return Subscription{Subscription(services.resolve<AccountAttributes>()),
            Subscription(services.resolve<OwnPresence>())};
    });
}
