#include "core/messaging/auto_reconnect_service.h"

#include "core/log/log.h"

AutoReconnectService::AutoReconnectService(std::shared_ptr<QVClient> client,
    std::shared_ptr<NetworkReachabilityChecker> network,
    std::shared_ptr<ForcedSignOut> forcedSignOut)
    : m_client(std::move(client))
    , m_network(std::move(network))
    , m_forcedSignOut(std::move(forcedSignOut))
{
}

Subscription AutoReconnectService::startAutoReconnect(NewestMessageId newestMessageId)
{
    // Each session has its own flag, because a reconnection for the previous user may still be
    // running. The flag is deleted with the subscription.
    const auto isReconnecting = std::make_shared<bool>(false);
    const auto reconnectWhen = [=, this](bool isConnectionLost) {
        if (isConnectionLost)
            std::ignore = reconnect(isReconnecting, newestMessageId);
    };
    return {
        m_client->live.number.subscribe([=](int connection) { reconnectWhen(connection == 0); }),
        m_client->pingPongState.subscribe([=, this](QVPingPongState state) {
            if (state == QVPingPongState::pongTimeout)
                m_network->endSilentConnections();
            reconnectWhen(state == QVPingPongState::pongTimeout);
        }),
        // The first value is ignored: the system may report no network at first, although the
        // connection works.
        m_network->reachable().subscribe([=, isFirst = true](bool isReachable) mutable {
            reconnectWhen(!std::exchange(isFirst, false) && !isReachable);
        }),
        m_network->changes().subscribe([client = m_client](std::monostate) {
            if (client->live.isConnected())
                client->ping();
            else
                client->retryNow();
        }),
    };
}

Task<> AutoReconnectService::reconnect(
    std::weak_ptr<bool> isReconnecting, NewestMessageId newestMessageId)
{
    if (*isReconnecting.lock() || !m_client->signedInUser.value())
        co_return;
    *isReconnecting.lock() = true;
    logInfo(QStringLiteral("AutoReconnect: Reconnecting "));
    const std::optional<QString> newest = co_await newestMessageId();
    if (isReconnecting.expired())
        co_return; // the user has signed out, and perhaps in again
    const ApiResult<SignedInUser> result = co_await m_client->reconnect({newest});
    if (const auto flag = isReconnecting.lock())
        *flag = false;
    if (!result && result.error().as<LoginRefused>())
        co_await m_forcedSignOut->signOut(result.error());
}
