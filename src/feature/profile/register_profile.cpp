#include "core/di/feature_registration.h"
#include "feature/profile/infrastructure/rest_wallet.h"

using namespace Qt::StringLiterals;

void registerProfile(FeatureRegistration& feature)
{
    feature.forUser([](RegistrationHelper& user) {
        user.registerLazySingleton<WalletRepository>([](ServiceContainer& services) {
            return std::make_shared<RestWallet>(
                apiHttpClient(services, u"qvWalletProfileApiClientBaseUrl"_s),
                apiHttpClient(services, u"qvWalletQRCodeBaseUrl"_s),
                services.resolveNamed<QString>(u"fetchQRCodeUrl"_s));
        });
    });
}
