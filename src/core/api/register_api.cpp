#include "core/api/register_api.h"

#include "core/api/json_worker_pool.h"
#include "core/api/network_transport.h"
#include "core/di/registration_helper.h"

void registerApi(RegistrationHelper& helper)
{
    helper.registerLazySingleton<HttpTransport>(
        [](ServiceContainer&) { return std::make_shared<NetworkTransport>(); });
    helper.registerLazySingleton<JsonWorkerPool>();
}
