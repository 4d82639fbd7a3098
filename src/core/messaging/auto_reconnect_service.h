#pragma once

#include "core/messaging/forced_sign_out.h"
#include "core/messaging/qv_client.h"
#include "core/platform/network_reachability_checker.h"

// Brings a signed-in user's lost connection back.
class AutoReconnectService : public KeptAlive {
public:
    AutoReconnectService(std::shared_ptr<QVClient> client,
        std::shared_ptr<NetworkReachabilityChecker> network,
        std::shared_ptr<ForcedSignOut> forcedSignOut);

    // The newest message that this installation holds.
    using NewestMessageId = std::function<Task<std::optional<QString>>()>;

    // Watches the connection while the subscription lasts.
    [[nodiscard]] Subscription startAutoReconnect(NewestMessageId newestMessageId);

private:
    Task<> reconnect(std::weak_ptr<bool> isReconnecting, NewestMessageId newestMessageId);

    std::shared_ptr<QVClient> m_client;
    std::shared_ptr<NetworkReachabilityChecker> m_network;
    std::shared_ptr<ForcedSignOut> m_forcedSignOut;
};
