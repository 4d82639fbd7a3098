#pragma once

#include "core/state/state_holder.h"

#include <QtQml/qqmlregistration.h>

struct RemoveOrganizationState {
    Q_GADGET
    QML_VALUE_TYPE(removeOrganizationState)
    Q_PROPERTY(QString number MEMBER number)
    Q_PROPERTY(bool isBusy MEMBER isBusy)

public:
    QString number; // the signed-in user's QV number
    bool isBusy = false;

    bool operator==(const RemoveOrganizationState&) const = default;
};

// Deletes the company with all its accounts, then signs the user out.
class RemoveOrganizationCubit : public StateHolder<RemoveOrganizationState> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(RemoveOrganizationState state READ state NOTIFY stateChanged)

public:
    explicit RemoveOrganizationCubit(QObject* parent = nullptr);

    Q_INVOKABLE void removeOrganizationWithAdmin();

Q_SIGNALS:
    void failed();
};
