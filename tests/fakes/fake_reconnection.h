/*
 * Stands in for two services around reconnecting: one lists the reasons for forced sign-outs, the
 * other reports the network as reachable until the test publishes something else through `state`
 * or `changed`.
 */
#pragma once

#include "core/messaging/forced_sign_out.h"
#include "core/platform/network_reachability_checker.h"

#include <vector>

struct FakeForcedSignOut : ForcedSignOut {
    Task<> signOut(ApiFailure reason) override
    {
        reasons.push_back(reason);
        co_return;
    }
    std::vector<ApiFailure> reasons;
};

struct FakeNetwork : NetworkReachabilityChecker {
    ValueStream<bool> reachable() const override { return state; }
    Stream<std::monostate> changes() const override { return changed; }
    void endSilentConnections() override { }

    ValuePublisher<bool> state{true};
    StreamPublisher<std::monostate> changed;
};
