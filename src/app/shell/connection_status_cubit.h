#pragma once

#include "core/messaging/qv_client.h"
#include "core/state/state_holder.h"

#include <QtQml/qqmlregistration.h>

// Whether the signed-in user is connected.
class ConnectionStatusCubit : public StateHolder<bool> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(bool state READ state NOTIFY stateChanged)

public:
    explicit ConnectionStatusCubit(QObject* parent = nullptr);

private:
    Subscription m_connection;
};
