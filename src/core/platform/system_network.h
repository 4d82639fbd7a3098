#pragma once

#include "core/platform/network_reachability_checker.h"

#include <QObject>

// Uses the reports of the system's network service.
class SystemNetwork : public QObject, public NetworkReachabilityChecker {
    Q_OBJECT

public:
    SystemNetwork();

    ValueStream<bool> reachable() const override { return m_reachable; }

private:
    ValuePublisher<bool> m_reachable{true};
};
