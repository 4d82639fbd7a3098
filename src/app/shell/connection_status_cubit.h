#pragma once

#include "core/messaging/auto_reconnect_service.h"
#include "core/state/state_holder.h"

#include <QtQml/qqmlregistration.h>

// Whether the signed-in user is connected. While it lives, a lost connection is brought back.
class ConnectionStatusCubit : public StateHolder<bool> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(bool state READ state NOTIFY stateChanged)

public:
    explicit ConnectionStatusCubit(QObject* parent = nullptr);

    Q_INVOKABLE void startAutoReconnectWatch();

private:
    void update();

    std::shared_ptr<QVClient> m_client;
    std::shared_ptr<AutoReconnectService> m_autoReconnect;
    Subscription m_watch;
    Subscription m_authentication;
    Subscription m_connection;
};
