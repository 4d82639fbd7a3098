#pragma once

#include "core/platform/network_reachability_checker.h"

#include <QMap>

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

// What the service sends: texts by their names.
using PushMessage = QMap<QString, QString>;

// This installation at the push-messaging service.
class PushMessaging : public KeptAlive {
protected:
    StreamPublisher<PushMessage> m_messages;

public:
    const Stream<PushMessage> messages = m_messages;

    // Under which it receives messages. Nothing when push is off.
    virtual Task<std::optional<QString>> token() = 0;

    // False when the service goes on sending.
    virtual Task<bool> deleteToken() = 0;
};

// Nobody else shall get the messages of the user who signs out. True when the token is gone.
struct UnregisterPushTokenUseCase {
    std::shared_ptr<PushMessaging> push;
    std::shared_ptr<NetworkReachabilityChecker> network;

    Task<bool> operator()(this UnregisterPushTokenUseCase self)
    {
        co_return co_await self.push->token() && self.network->reachable().value()
            && co_await self.push->deleteToken();
    }
};
