#pragma once

#include "core/async/task.h"

#include <QString>

// The account at the push-messaging service. Without an API key push is off.
struct PushMessagingOptions {
    QString apiKey;
    QString appId;
    QString messagingSenderId;
    QString projectId;
    QString authDomain;
    QString storageBucket;
    QString measurementId;
};

// Gives the token under which this installation receives push messages.
class PushTokenProvider : public KeptAlive {
public:
    // Nothing when push is off.
    virtual Task<std::optional<QString>> token() = 0;
};
