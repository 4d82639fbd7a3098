#pragma once

#include "core/platform/network_reachability_checker.h"

#include <QMap>

// The account at the push-messaging service. Push messaging is off if `apiKey` is empty.
struct PushMessagingOptions {
    QString apiKey;
    QString appId;
    QString messagingSenderId;
    QString projectId;
    QString authDomain;
    QString storageBucket;
    QString measurementId;
};

// The values of a message, by their names.
using PushMessage = QMap<QString, QString>;

// Receives push messages for this installation. There is no service that sends them yet.
class PushMessaging : public KeptAlive {
protected:
    StreamPublisher<PushMessage> m_messages;

public:
    const Stream<PushMessage> messages = m_messages;

    // The service sends messages to this token. Null if push messaging is off.
    virtual Task<std::optional<QString>> token() = 0;

    // Returns false if the service may still send messages.
    virtual Task<bool> deleteToken() = 0;
};

// Deletes the push token, so that the next user doesn't get the messages of the user who signs out.
// Returns true if it was deleted.
struct UnregisterPushTokenUseCase {
    std::shared_ptr<PushMessaging> push;
    std::shared_ptr<NetworkReachabilityChecker> network;

    Task<bool> operator()(this UnregisterPushTokenUseCase self)
    {
        co_return co_await self.push->token() && self.network->reachable().value()
            && co_await self.push->deleteToken();
    }
};
