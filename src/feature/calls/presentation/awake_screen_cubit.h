#pragma once

#include "core/platform/desktop/awake_screen.h"
#include "core/state/state_holder.h"

#include <QtQml/qqmlregistration.h>

// Keeps the screen on while a view shows a call.
class AwakeScreenCubit : public StateHolder<bool> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(bool isAwake READ state WRITE setAwake NOTIFY stateChanged)

public:
    explicit AwakeScreenCubit(QObject* parent = nullptr)
        : StateHolder(false, parent)
    {
    }

    void setAwake(bool isAwake)
    {
        if (isAwake != state())
            m_inhibition = isAwake ? keepScreenAwake(tr("A call is in progress.")) : Subscription();
        emit(isAwake);
    }

private:
    Subscription m_inhibition;
};
