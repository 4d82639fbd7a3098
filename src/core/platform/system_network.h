#pragma once

#include "core/async/clock.h"
#include "core/platform/network_reachability_checker.h"

#include <QSocketNotifier>

// Ends the program's TCP connections that no longer work because the network has changed. They
// would stay silent, and everything that uses them would wait for a timeout. Qt then repeats GET
// requests and attempts to connect by itself.
void endConnectionsOfFormerNetworks();

// Follows the kernel's reports. The system's network service doesn't report a change from one
// working network to another, such as from cable to Wi-Fi or to a VPN.
class SystemNetwork : public NetworkReachabilityChecker {
public:
    explicit SystemNetwork(std::shared_ptr<Clock> clock);
    ~SystemNetwork() override;

    ValueStream<bool> reachable() const override { return m_reachable; }
    Stream<std::monostate> changes() const override { return m_changes; }
    void endSilentConnections() override;

private:
    void receiveReports();

    std::shared_ptr<Clock> m_clock;
    ValuePublisher<bool> m_reachable;
    StreamPublisher<std::monostate> m_changes;
    int m_reports; // a socket on which the kernel reports changed routes
    QSocketNotifier m_notifier;
    Subscription m_check;
};
