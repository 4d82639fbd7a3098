/*
 * Registers the database services by lifetime: some for the program, a cache file for each user,
 * and the opened database with its LastMessageIdSaver for a session. The two session steps resolve
 * what registerUserDatabase() registers, so they depend on it having finished.
 */
#include "core/database/register_database.h"

#include "core/database/session/last_message_id_saver.h"
#include "core/database/session/session_database.h"
#include "core/database/user_cache.h"
#include "core/platform/files/known_folders.h"

void registerDatabase(FeatureRegistration& feature)
{
    feature.program.registerLazySingleton<DatabasePasswordStore>();
    feature.program.registerLazySingleton<LastMessageIdStore>();
    feature.program.registerLazySingleton<UserDatabases>();

    feature.forUser([](RegistrationHelper& user) {
        user.registerLazySingleton<UserCache>([](ServiceContainer& services) {
            const QString path = QStringLiteral("%1/.qv_previews_%2.sqlite")
                                     .arg(services.resolve<KnownFolders>()->cache)
                                     .arg(services.resolve<SignedInUser>()->number);
            return std::make_shared<UserCache>(path, services.resolve<DatabasePasswordStore>());
        });
    });
    feature.inSession(SessionStep::people, [](ServiceContainer& services) {
        const auto database = services.resolve<LocalDatabase>();
        // The pointer owns nothing. Its deleter calls endSession() when the subscription is
        // dropped, and the captured pointer keeps the database alive until then.
        return Subscription(
            std::shared_ptr<void>(database.get(), [database](void*) { database->endSession(); }));
    });
    feature.inSession(SessionStep::upkeep, [](ServiceContainer& services) {
        // Resolving creates the lazy saver, and the subscription keeps it.
        return Subscription(services.resolve<LastMessageIdSaver>());
    });
}

Task<> registerUserDatabase(RegistrationHelper helper, quint32 userNumber)
{
    // Awaited first, so that a failed opening throws before the saver, which needs the database,
    // is registered.
    co_await helper.registerAwaitedSingleton<LocalDatabase>([=](ServiceContainer& services) {
        return services.resolve<UserDatabases>()->openForSession(userNumber);
    });
    helper.registerLazySingleton<LastMessageIdSaver>([=](ServiceContainer& services) {
        return std::make_shared<LastMessageIdSaver>(userNumber, *services.resolve<LocalDatabase>(),
            services.resolve<LastMessageIdStore>(), services.resolve<DatabasePasswordStore>(),
            services.resolve<Clock>());
    });
}
