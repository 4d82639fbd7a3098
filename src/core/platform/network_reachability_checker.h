#pragma once

#include "core/async/stream.h"

// Whether the computer has a network connection. True if that is unknown.
class NetworkReachabilityChecker {
public:
    virtual ~NetworkReachabilityChecker() = default;

    virtual ValueStream<bool> reachable() const = 0;
};
