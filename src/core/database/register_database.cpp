#include "core/database/register_database.h"

#include "core/database/session_database.h"

void registerDatabase(RegistrationHelper& helper)
{
    helper.registerLazySingleton<DatabasePasswordStore>();
    helper.registerLazySingleton<LastMessageIdStore>();
}

Task<> registerUserDatabase(RegistrationHelper helper, quint32 userNumber)
{
    co_await helper.registerAwaitedSingleton<LocalDatabase>(
        [userNumber](ServiceContainer& services) {
            return openUserDatabaseForSession(userNumber, services.resolve<LastMessageIdStore>(),
                services.resolve<DatabasePasswordStore>());
        });
}
