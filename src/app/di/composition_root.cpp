/*
 * Connects the modules at the start. Constants, push options and the core services are registered
 * directly with the container, while modules that also have services per user get a
 * FeatureRegistration with the shared UserRegistrations. The AuthenticatedScopeInitialiser later
 * applies these registrations to the scope of a user.
 */
#include "app/di/composition_root.h"

#include "app/config/named_constants.h"
#include "app/shell/register_shell.h"
#include "core/api/register_api.h"
#include "core/database/register_database.h"
#include "core/log/log.h"
#include "core/messaging/register_messaging.h"
#include "core/pictures/register_pictures.h"
#include "core/platform/register_platform.h"
#include "core/ui/cities/city_search.h"
#include "core/ui/l10n/register_l10n.h"
#include "register_features.h"

#include <QFile>

using namespace Qt::StringLiterals;

// The parameters are taken by value because the coroutine may outlive its caller's variables. The
// user's database is registered first, and the other registrations wait until that has finished.
static Task<> registerUser(
    std::shared_ptr<UserRegistrations> users, RegistrationHelper user, quint32 number)
{
    co_await registerUserDatabase(user, number);
    users->registerFor(user, number);
}

void configureDependencies(ServiceContainer& container)
{
    // Without a settings file, the deployment is empty. That suffices for "test"; in other
    // environments, registerNamedConstants throws because of the missing hosts.
    QFile settings(u":/settings.json"_s);
    configureDependencies(container, Environment::ORVO_ENVIRONMENT,
        settings.open(QFile::ReadOnly) ? parseDeployment(settings.readAll()) : Deployment());
}

void configureDependencies(
    ServiceContainer& container, Environment environment, const Deployment& deployment)
{
    if (deployment.push.apiKey.isEmpty())
        logInfo(u"Push messages are off: the build has no options for them"_s);

    RegistrationHelper helper(container, environment);
    registerNamedConstants(helper, environment, deployment);
    helper.registerLazySingleton<PushMessagingOptions>([push = deployment.push](ServiceContainer&) {
        return std::make_shared<PushMessagingOptions>(push);
    });
    registerPlatform(helper);
    registerApi(helper);
    registerCities(helper);
    registerL10n(helper);

    // Shared, because the initialiser registered below needs it after this function has returned.
    const auto users = std::make_shared<UserRegistrations>();
    FeatureRegistration feature(helper, *users);
    registerDatabase(feature);
    registerMessaging(feature);
    registerPictures(feature);
    registerShell(feature);
    registerFeatures(feature);

    helper.registerLazySingleton<AuthenticatedScopeInitialiser>([users](ServiceContainer&) {
        return std::make_shared<AuthenticatedScopeInitialiser>(
            [users](const RegistrationHelper& user, quint32 number) {
                return registerUser(users, user, number);
            });
    });
}
