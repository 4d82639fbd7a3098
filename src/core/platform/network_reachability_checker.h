#pragma once

#include "core/async/stream.h"

// Whether the computer has a route to the internet.
class NetworkReachabilityChecker {
public:
    virtual ~NetworkReachabilityChecker() = default;

    virtual ValueStream<bool> reachable() const = 0;
};
