#pragma once

#include "core/platform/push_messaging.h"

#include <QHash>

// The hosts and push options of the company's services, from the build's settings file.
struct Deployment {
    QHash<QString, QString> hosts;
    PushMessagingOptions push;
};

// Throws std::invalid_argument if `settings` isn't a valid settings file.
Deployment parseDeployment(const QByteArray& settings);
