#include "core/api/register_api.h"

#include "core/api/json_worker_pool.h"
#include "core/api/network_transport.h"
#include "core/api/outside_transport.h"
#include "core/di/registration_helper.h"

void registerApi(RegistrationHelper& helper)
{
    helper.registerLazySingleton<HttpTransport>(
        [](ServiceContainer& services) -> std::shared_ptr<HttpTransport> {
            const auto network = std::make_shared<NetworkTransport>();
            if (services.environment() == Environment::test) // all of it is on this computer
                return network;
            return std::make_shared<OutsideTransport>(
                network, services.resolveNamed<QStringList>(QStringLiteral("ownHosts")));
        });
    helper.registerLazySingleton<JsonWorkerPool>();
}
