#pragma once

#include "core/async/stream.h"

class NetworkReachabilityChecker {
public:
    virtual ~NetworkReachabilityChecker() = default;

    // Whether the computer has a route to the internet.
    virtual ValueStream<bool> reachable() const = 0;

    // Publishes when the computer's addresses or routes have changed. Even the same address can
    // mean a new network, for example after the router was restarted.
    virtual Stream<std::monostate> changes() const = 0;

    // Ends the program's connections whose servers haven't confirmed sent data for ten seconds.
    // Call this when one connection has turned out to be dead. Idle connections stay: one of them
    // may lead to the desktop.
    virtual void endSilentConnections() = 0;
};
