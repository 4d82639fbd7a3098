#pragma once

#include "core/messaging/forced_sign_out.h"
#include "core/messaging/qv_client.h"
#include "core/messaging/session_failures.h"

// Signs the user out when the server ends the session.
struct DisconnectPacketHandler {
    std::shared_ptr<QVClient> client;
    std::shared_ptr<ForcedSignOut> forcedSignOut;

    // Handles the first disconnect packet and ignores later ones. Ends with the subscription.
    [[nodiscard]] Subscription operator()() const
    {
        return client->incomingPackets.subscribe(
            [signOut = forcedSignOut, isDone = false](const ServerPacket& packet) mutable {
                if (std::holds_alternative<QVServerDisconnectMessage>(packet)
                    && !std::exchange(isDone, true))
                    std::ignore = signOut->signOut(SessionEndedByServer());
            });
    }
};
