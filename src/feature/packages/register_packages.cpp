/*
 * Registers the API client and the service for packages in the user's scope. Both are lazy, so the
 * client is only built by packagesApiClient() when something first needs it.
 */
#include "core/di/feature_registration.h"
#include "core/messaging/server_clock.h"
#include "feature/packages/domain/package_service.h"

using namespace Qt::StringLiterals;

static std::shared_ptr<PackagesApiClient> packagesApiClient(ServiceContainer& services)
{
    const auto service = [&](const QString& address) {
        return apiHttpClient(services, address,
            ApiHeader::authorization | ApiHeader::accept | ApiHeader::contentLanguage);
    };
    using Payments = PackagesApiClient::Payments;
    // The two HTTP clients have the same type, so swapping them would still compile. Payments are
    // unencrypted in the test environment only.
    return std::make_shared<PackagesApiClient>(service(u"organizationInfoApiBaseUrl"_s),
        service(u"qvregApiClientBaseUrl"_s), services.resolve<ServerClock>(),
        services.environment() == Environment::test ? Payments::unencrypted : Payments::encrypted);
}

void registerPackages(FeatureRegistration& feature)
{
    feature.forUser([](RegistrationHelper& user) {
        user.registerLazySingleton<PackagesApiClient>(packagesApiClient);
        user.registerLazySingleton<PackageService>();
    });
}
