#include "app/shell/register_shell.h"

#include "app/router/app_router.h"
#include "app/router/open_interlocutor.h"
#include "app/router/route_table.h"
#include "core/async/clock.h"
#include "core/database/local_database.h"
#include "core/di/feature_registration.h"
#include "core/pictures/pictures.h"
#include "core/platform/desktop/out_of_sight.h"
#include "core/platform/files/file_picker_service.h"
#include "core/ui/l10n/language_repository.h"
#include "feature/authentication/domain/sign_in_settings_store.h"
#include "feature/calls/domain/meeting_service.h"

#include <malloc.h>

using namespace std::chrono_literals;

static Task<> returnMemory(std::shared_ptr<LocalDatabase> database)
{
    co_await database->read([](SqlConnection& connection) { connection.returnMemory(); });
    malloc_trim(0);
}

// Returns unused memory to the system after the start, a call or a change of the language.
static Subscription returnMemoryAfterWork(ServiceContainer& services)
{
    const auto meetings = services.resolve<MeetingService>();
    const auto clock = services.resolve<Clock>();
    const auto database = services.resolve<LocalDatabase>();
    const auto schedule = [=, timer = std::make_shared<Subscription>()] {
        *timer = meetings->activeMeeting.value()
            ? Subscription()
            : clock->after(5s, [=] { std::ignore = returnMemory(database); });
    };
    const auto languages = services.resolve<LanguageRepository>();
    return {meetings->activeMeeting.subscribe([=](const auto&) { schedule(); }),
        languages->watchInterfaceLanguage().subscribe([=](InterfaceLanguage) { schedule(); })};
}

// Discards decoded pictures and returns unused memory to the system while the window isn't visible.
static Subscription returnMemoryWhileAway(ServiceContainer& services)
{
    const auto release = [&services] {
        services.resolve<Pictures>()->forgetDecoded();
        std::ignore = returnMemory(services.resolve<LocalDatabase>());
    };
    return whenOutOfSight(
        *services.resolve<DesktopWindowService>(), services.resolve<Clock>(), release, 1min);
}

// During a call, the program asks before it ends.
static Subscription tellRouterOfCalls(ServiceContainer& services)
{
    const auto router = services.resolve<AppRouter>();
    return {services.resolve<MeetingService>()->activeMeeting.subscribe(
                [=](const auto& active) { router->setInCall(active.has_value()); }),
        Subscription(std::shared_ptr<void>(nullptr, [=](void*) { router->setInCall(false); }))};
}

void registerShell(FeatureRegistration& feature)
{
    RegistrationHelper& helper = feature.program;
    helper.registerLazySingleton<RouterLocationHolder>();
    helper.registerLazySingleton<FilePickerService>();
    helper.registerLazySingleton<AppRouter>([](ServiceContainer& container) {
        const auto signInSettings = container.resolve<SignInSettingsStore>();
        return std::make_shared<AppRouter>(
            routeTable(isNonProd()), container.resolve<QVClient>(),
            [=] { return signInSettings->isAutoSignIn(); },
            container.resolve<RouterLocationHolder>());
    });

    feature.forUser([](RegistrationHelper& user) {
        user.registerLazySingleton<RoutedInterlocutor>();
        user.registerLazySingleton<OpenInterlocutorHolder>(
            [](ServiceContainer& services) { return services.resolve<RoutedInterlocutor>(); });
    });
    feature.inSession<TrackOpenInterlocutorUseCase>(SessionStep::people);
    feature.inSession(SessionStep::calls, tellRouterOfCalls);
    feature.inSession(SessionStep::upkeep, returnMemoryAfterWork);
    feature.inSession(SessionStep::upkeep, returnMemoryWhileAway);
}
