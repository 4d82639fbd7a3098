#pragma once

#include "core/state/state_holder.h"
#include "feature/profile/domain/account_attributes.h"

#include <QtQml/qqmlregistration.h>

// Whether the account may use the status in which the AI assistant answers for the user.
class AiBotFlagCubit : public StateHolder<bool> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(bool state READ state NOTIFY stateChanged)
    // Every PresenceStatus that the user can choose.
    Q_PROPERTY(QList<int> choices READ buildStatusChoices NOTIFY stateChanged)

public:
    explicit AiBotFlagCubit(QObject* parent = nullptr);

    QList<int> buildStatusChoices() const;

private:
    Subscription m_attributes;
};
