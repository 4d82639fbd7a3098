#include "core/database/register_database.h"

#include "core/database/last_message_id_saver.h"
#include "core/database/session_database.h"

void registerDatabase(FeatureRegistration& feature)
{
    feature.program.registerLazySingleton<DatabasePasswordStore>();
    feature.program.registerLazySingleton<LastMessageIdStore>();
    feature.program.registerLazySingleton<UserDatabases>();

    feature.inSession(SessionStep::upkeep, [](ServiceContainer& services) {
        return Subscription(services.resolve<LastMessageIdSaver>());
    });
}

Task<> registerUserDatabase(RegistrationHelper helper, quint32 userNumber)
{
    co_await helper.registerAwaitedSingleton<LocalDatabase>([=](ServiceContainer& services) {
        return services.resolve<UserDatabases>()->openForSession(userNumber);
    });
    helper.registerLazySingleton<LastMessageIdSaver>([=](ServiceContainer& services) {
        return std::make_shared<LastMessageIdSaver>(userNumber, *services.resolve<LocalDatabase>(),
            services.resolve<LastMessageIdStore>(), services.resolve<Clock>());
    });
}
