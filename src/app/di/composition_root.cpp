#include "app/di/composition_root.h"

#include "app/config/named_constants.h"
#include "core/api/register_api.h"
#include "core/database/register_database.h"
#include "core/log/log.h"
#include "core/platform/register_platform.h"

#include <QFile>

using namespace Qt::StringLiterals;

static Deployment buildDeployment()
{
    QFile settings(u":/settings.json"_s);
    return settings.open(QFile::ReadOnly) ? parseDeployment(settings.readAll()) : Deployment();
}

// What belongs to one signed-in user.
static Task<> registerAuthenticated(RegistrationHelper helper, quint32 userNumber)
{
    co_await registerUserDatabase(helper, userNumber);
}

void configureDependencies(ServiceContainer& container)
{
    const Deployment deployment = buildDeployment();
    if (deployment.push.apiKey.isEmpty())
        logInfo(u"configureDependencies: push messages are off, for the build has no options"_s);

    RegistrationHelper helper(container, Environment::ORVO_ENVIRONMENT);
    registerNamedConstants(helper, Environment::ORVO_ENVIRONMENT, deployment);
    registerPlatform(helper);
    registerApi(helper);
    registerDatabase(helper);
    helper.registerLazySingleton<AuthenticatedScopeInitialiser>([](ServiceContainer&) {
        return std::make_shared<AuthenticatedScopeInitialiser>(registerAuthenticated);
    });
}
