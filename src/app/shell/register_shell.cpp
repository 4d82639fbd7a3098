#include "app/shell/register_shell.h"

#include "app/router/app_router.h"
#include "app/router/open_interlocutor.h"
#include "app/router/route_table.h"
#include "app/shell/deep_link_holder.h"
#include "app/shell/desktop_window_service.h"
#include "core/platform/preferences_store.h"

using namespace Qt::StringLiterals;

void registerShell(RegistrationHelper& helper)
{
    helper.registerLazySingleton<RouterLocationHolder>();
    helper.registerLazySingleton<DeepLinkHolder>();
    helper.registerLazySingleton<DesktopWindowService>();
    helper.registerLazySingleton<AppRouter>([](ServiceContainer& container) {
        const auto preferences = container.resolve<PreferencesStore>();
        return std::make_shared<AppRouter>(
            routeTable(isNonProd()), container.resolve<QVClient>(),
            [=] { return preferences->value(u"qv_auto_sign_in"_s).toBool(); },
            container.resolve<RouterLocationHolder>());
    });
}

void registerSignedInShell(RegistrationHelper& helper)
{
    helper.registerLazySingleton<OpenInterlocutorHolder>();
}
