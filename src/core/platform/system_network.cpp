#include "core/platform/system_network.h"

#include <QNetworkInformation>

SystemNetwork::SystemNetwork()
{
    if (!QNetworkInformation::loadBackendByFeatures(QNetworkInformation::Feature::Reachability))
        return;
    const QNetworkInformation* network = QNetworkInformation::instance();
    const auto publish = [this, network] {
        m_reachable.set(network->reachability() != QNetworkInformation::Reachability::Disconnected);
    };
    connect(network, &QNetworkInformation::reachabilityChanged, this, publish);
    publish();
}
