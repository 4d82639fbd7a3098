#pragma once

#include "core/async/clock.h"
#include "core/messaging/qv_client.h"
#include "core/state/state_holder.h"

#include <QtQml/qqmlregistration.h>

// Sends texts again that the server didn't acknowledge before the connection was lost.
class PendingTextResendCubit : public StateHolderBase {
    Q_OBJECT
    QML_ELEMENT

public:
    explicit PendingTextResendCubit(QObject* parent = nullptr);

    Q_INVOKABLE void start();

private:
    void keep(const ClientPacket& packet);
    void resendLater();

    std::shared_ptr<QVClient> m_client;
    std::shared_ptr<Clock> m_clock;
    std::map<quint32, ClientPacket> m_pending; // by sequence number, so in the order of sending
    std::optional<Subscription> m_resendTimer;
    std::vector<Subscription> m_streams;
};
