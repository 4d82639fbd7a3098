#include "core/api/register_api.h"

#include "core/api/json_worker_pool.h"
#include "core/api/network_transport.h"
#include "core/api/public_transport.h"
#include "core/di/registration_helper.h"

void registerApi(RegistrationHelper& helper)
{
    helper.registerLazySingleton<NetworkTransport>();
    helper.registerLazySingleton<HttpTransport>([](ServiceContainer& services) {
        return publicTransport(services, services.resolve<NetworkTransport>());
    });
    helper.registerLazySingleton<JsonWorkerPool>();
}

std::shared_ptr<HttpTransport> publicTransport(
    ServiceContainer& services, std::shared_ptr<HttpTransport> transport)
{
    if (services.environment() == Environment::test) // its services run on this computer
        return transport;
    return std::make_shared<PublicTransport>(
        std::move(transport), services.resolveNamed<QStringList>(QStringLiteral("ownHosts")));
}
