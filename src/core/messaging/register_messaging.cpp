#include "core/messaging/register_messaging.h"

#include "core/messaging/auto_reconnect_service.h"
#include "core/messaging/message_ack_tracker.h"
#include "core/messaging/messaging_client.h"
#include "core/messaging/session_authorization.h"
#include "core/messaging/web_socket_session_factory.h"

static std::shared_ptr<SocketSessionFactory> socketSessionFactory(ServiceContainer& container)
{
    RealtimeClientConfiguration configuration{
        .discoveryHost = container.resolveNamed<QString>(QStringLiteral("discoveryHost")),
        .clientVersion = container.resolve<InstallationIdentityStore>()->buildUserAgent(),
    };
    if (container.environment() == Environment::test) {
        configuration.useTls = false;
        configuration.authorityFile = qEnvironmentVariable("ORVO_TEST_CA");
    }
    return std::make_shared<WebSocketSessionFactory>(
        std::move(configuration), container.resolve<HttpTransport>(), container.resolve<Clock>());
}

static std::shared_ptr<AuthenticatedScope> authenticatedScope(ServiceContainer& container)
{
    return std::make_shared<AuthenticatedScope>(
        container, *container.resolve<AuthenticatedScopeInitialiser>());
}

void registerMessaging(RegistrationHelper& helper)
{
    helper.registerLazySingleton<InstallationIdentityStore>();
    helper.registerLazySingleton<SocketSessionFactory>(socketSessionFactory);
    helper.registerLazySingleton<AuthenticatedScope>(authenticatedScope);
    helper.registerLazySingleton<QVClient, MessagingClient>();
    helper.registerLazySingleton<ApiAuthorization, SessionAuthorization>();
    helper.registerLazySingleton<AutoReconnectService>();
}

void registerUserMessaging(RegistrationHelper& helper)
{
    helper.registerLazySingleton<MessageAckTracker>();
}
