#pragma once

#include "core/async/stream.h"

// Whether the machine has a network. What can't be told counts as reachable.
class NetworkReachabilityChecker {
public:
    virtual ~NetworkReachabilityChecker() = default;

    virtual ValueStream<bool> reachable() const = 0;
};
