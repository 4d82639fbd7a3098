#pragma once

#include "core/api/register_api.h"
#include "core/async/clock.h"
#include "core/database/local_database.h"
#include "core/database/session/last_message_id_store.h"
#include "core/di/feature_registration.h"
#include "core/messaging/forced_sign_out.h"
#include "core/messaging/register_messaging.h"
#include "core/platform/device_info_source.h"
#include "core/platform/package_information.h"
#include "fakes/fake_reconnection.h"
#include "fakes/memory_stores.h"

// Registers the services that a user needs to sign in at a local back end. `addresses` contains the
// name of each base URL that the features need, and the first folder of its path.
inline void registerSession(ServiceContainer& container, UserRegistrations& users,
    const QString& backend, const QList<std::pair<QString, QString>>& addresses,
    const std::function<void(FeatureRegistration&)>& registerFeatures)
{
    RegistrationHelper helper(container, Environment::test);
    helper.registerLazySingleton<Clock, SystemClock>();
    helper.registerLazySingleton<SecureKeyStore, MemoryKeyStore>();
    helper.registerLazySingleton<PackageInformation>();
    helper.registerLazySingleton<DeviceInfoSource>([](ServiceContainer&) {
        return std::make_shared<DeviceInfoSource>(
            DeviceInfoSource{.machineId = QStringLiteral("1")});
    });
    helper.registerLazySingleton<NetworkReachabilityChecker, FakeNetwork>();
    helper.registerLazySingleton<ForcedSignOut, FakeForcedSignOut>();
    helper.registerConstant(QStringLiteral("discoveryHost"), backend);
    for (const auto& [name, folder] : addresses)
        helper.registerConstant(name, QStringLiteral("http://%1/%2").arg(backend, folder));
    registerApi(helper);
    FeatureRegistration feature(helper, users);
    registerMessaging(feature);
    registerFeatures(feature);
    helper.registerLazySingleton<LastMessageIdStore>();
    helper.registerLazySingleton<AuthenticatedScopeInitialiser>([&users](ServiceContainer&) {
        return std::make_shared<AuthenticatedScopeInitialiser>(
            [&users](RegistrationHelper user, quint32 number) -> Task<> {
                co_await user.registerAwaitedSingleton<LocalDatabase>(
                    [](ServiceContainer&) { return LocalDatabase::open({}, {}); });
                users.registerFor(user, number);
            });
    });
}
