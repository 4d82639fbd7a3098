#include "core/messaging/register_messaging.h"

#include "core/api/network_transport.h"
#include "core/database/session/newest_message.h"
#include "core/di/feature_registration.h"
#include "core/messaging/acknowledgements.h"
#include "core/messaging/auto_reconnect_service.h"
#include "core/messaging/disconnect_packet_handler.h"
#include "core/messaging/messaging_client.h"
#include "core/messaging/server_clock.h"
#include "core/messaging/session_authorization.h"
#include "core/messaging/socket/web_socket_session_factory.h"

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

// Reads the open database. Opening it again would need the keyring, which may be locked and ask for
// its password.
static Task<std::optional<QString>> newestStoredMessageId(std::shared_ptr<LocalDatabase> database)
{
    try {
        co_return co_await database->read(readNewestStoredMessageId);
    } catch (const DatabaseError&) {
        co_return std::nullopt; // the server then sends all messages that it keeps
    }
}

// When the messaging connection is lost, the open HTTP connections are often dead, too. New ones
// are needed to find a messaging server for the reconnection.
static Subscription renewHttpConnections(ServiceContainer& services)
{
    return services.resolve<QVClient>()->connectionState.subscribe(
        [network = services.resolve<NetworkTransport>()](QVConnectionState state) {
            if (state == QVConnectionState::disconnected)
                network->reconnectNow();
        });
}

void registerMessaging(FeatureRegistration& feature)
{
    feature.program.registerLazySingleton<InstallationIdentityStore>();
    feature.program.registerLazySingleton<SocketSessionFactory>(socketSessionFactory);
    feature.program.registerLazySingleton<AuthenticatedScope>(authenticatedScope);
    feature.program.registerLazySingleton<QVClient, MessagingClient>();
    feature.program.registerLazySingleton<LiveConnection>([](ServiceContainer& services) {
        return std::make_shared<LiveConnection>(services.resolve<QVClient>()->live);
    });
    feature.program.registerLazySingleton<ServerClock>();
    feature.program.registerLazySingleton<SessionAuthorization>();
    feature.program.registerLazySingleton<ApiAuthorization>(
        [](ServiceContainer& services) { return services.resolve<SessionAuthorization>(); });
    feature.program.registerLazySingleton<AutoReconnectService>();

    feature.forUser(
        [](RegistrationHelper& user) { user.registerLazySingleton<Acknowledgements>(); });

    feature.inSession<ArchiveEntryAckHandler>(SessionStep::messages);
    feature.inSession<ServerEventAckHandler>(SessionStep::upkeep);
    feature.inSession<DisconnectPacketHandler>(SessionStep::upkeep);
    feature.inSession(SessionStep::upkeep, renewHttpConnections);
    feature.inSession(SessionStep::upkeep, [](ServiceContainer& services) {
        return services.resolve<SessionAuthorization>()->beginSession();
    });
    feature.inSession(SessionStep::upkeep, [](ServiceContainer& services) {
        return services.resolve<AutoReconnectService>()->startAutoReconnect(
            [database = services.resolve<LocalDatabase>()] {
                return newestStoredMessageId(database);
            });
    });
}
