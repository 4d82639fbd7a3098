#include "app/di/composition_root.h"

#include "app/config/named_constants.h"
#include "app/shell/register_shell.h"
#include "core/api/register_api.h"
#include "core/database/register_database.h"
#include "core/log/log.h"
#include "core/messaging/register_messaging.h"
#include "core/platform/register_platform.h"
#include "core/ui/avatars/avatar_pictures.h"
#include "core/ui/cities/city_search.h"
#include "core/ui/l10n/register_l10n.h"

#include <QFile>

using namespace Qt::StringLiterals;

static Deployment buildDeployment()
{
    QFile settings(u":/settings.json"_s);
    return settings.open(QFile::ReadOnly) ? parseDeployment(settings.readAll()) : Deployment();
}

// Every feature has one function that registers all that it brings.
#define FOR_EACH_FEATURE(use)                                                                      \
    use(registerAuthentication) use(registerContacts) use(registerConversations)                   \
        use(registerOrganization) use(registerRegistration)

#define DECLARE(registerFeature) void(registerFeature)(FeatureRegistration & feature);
FOR_EACH_FEATURE(DECLARE)

void configureDependencies(ServiceContainer& container)
{
    const Deployment deployment = buildDeployment();
    if (deployment.push.apiKey.isEmpty())
        logInfo(u"Push messages are off: the build has no options for them"_s);

    RegistrationHelper helper(container, Environment::ORVO_ENVIRONMENT);
    registerNamedConstants(helper, Environment::ORVO_ENVIRONMENT, deployment);
    helper.registerLazySingleton<PushMessagingOptions>([push = deployment.push](ServiceContainer&) {
        return std::make_shared<PushMessagingOptions>(push);
    });
    registerPlatform(helper);
    registerApi(helper);
    registerAvatars(helper);
    registerCities(helper);
    registerL10n(helper);

    const auto users = std::make_shared<UserRegistrations>();
    FeatureRegistration feature(helper, *users);
    registerDatabase(feature);
    registerMessaging(feature);
    registerShell(feature);
#define REGISTER(registerFeature) (registerFeature)(feature);
    FOR_EACH_FEATURE(REGISTER)

    helper.registerLazySingleton<AuthenticatedScopeInitialiser>([users](ServiceContainer&) {
        return std::make_shared<AuthenticatedScopeInitialiser>(
            [users](RegistrationHelper user, quint32 userNumber) -> Task<> {
                co_await registerUserDatabase(user, userNumber);
                users->registerFor(user);
            });
    });
}
