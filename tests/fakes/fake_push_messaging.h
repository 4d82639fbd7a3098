/*
 * Passes on the messages that a test sends with receive(), and holds a registration token that
 * deleteToken() clears, so token() then returns nullopt.
 */
#pragma once

#include "core/platform/push_messaging.h"

// A push-messaging service. The test sends its messages.
class FakePushMessaging : public PushMessaging {
public:
    void receive(const PushMessage& message) const { m_messages.publish(message); }

    Task<std::optional<QString>> token() override { co_return registered; }
    Task<bool> deleteToken() override
    {
        registered.reset();
        co_return true;
    }

    std::optional<QString> registered = QStringLiteral("token");
};
