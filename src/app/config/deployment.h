#pragma once

#include "core/platform/push_messaging.h"

#include <QHash>

// What the build's settings file says of the company's services.
struct Deployment {
    QHash<QString, QString> hosts;
    PushMessagingOptions push;
};

// Throws when the text is no settings file.
Deployment parseDeployment(const QByteArray& settings);
