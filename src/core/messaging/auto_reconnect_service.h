#pragma once

#include "core/messaging/forced_sign_out.h"
#include "core/messaging/qv_client.h"
#include "core/platform/network_reachability_checker.h"

// Restores the connection of a signed-in user after it is lost.
class AutoReconnectService : public KeptAlive {
public:
    AutoReconnectService(std::shared_ptr<QVClient> client,
        std::shared_ptr<NetworkReachabilityChecker> network,
        std::shared_ptr<ForcedSignOut> forcedSignOut);

    // Returns the id of the newest message that this installation has stored.
    using NewestMessageId = std::function<Task<std::optional<QString>>()>;

    // Works until the subscription ends.
    [[nodiscard]] Subscription startAutoReconnect(NewestMessageId newestMessageId);

private:
    Task<> reconnect(std::weak_ptr<bool> isReconnecting, NewestMessageId newestMessageId);

    std::shared_ptr<QVClient> m_client;
    std::shared_ptr<NetworkReachabilityChecker> m_network;
    std::shared_ptr<ForcedSignOut> m_forcedSignOut;
};
