#include "app/di/composition_root.h"

#include "app/config/named_constants.h"
#include "app/shell/register_shell.h"
#include "core/api/register_api.h"
#include "core/database/register_database.h"
#include "core/log/log.h"
#include "core/messaging/register_messaging.h"
#include "core/platform/register_platform.h"
#include "core/ui/avatars/avatar_pictures.h"
#include "core/ui/l10n/register_l10n.h"
#include "feature/authentication/register_authentication.h"
#include "feature/contacts/register_contacts.h"
#include "feature/organization/register_organization.h"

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
    registerUserMessaging(helper);
    registerSignedInContacts(helper);
    registerSignedInOrganization(helper);
    registerSignedInShell(helper);
}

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
    registerDatabase(helper);
    registerMessaging(helper);
    registerAvatars(helper);
    registerAuthentication(helper);
    registerL10n(helper);
    registerShell(helper);
    helper.registerLazySingleton<AuthenticatedScopeInitialiser>([](ServiceContainer&) {
        return std::make_shared<AuthenticatedScopeInitialiser>(registerAuthenticated);
    });
}
