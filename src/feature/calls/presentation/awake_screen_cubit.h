#pragma once

#include "core/di/service_container.h"
#include "core/platform/desktop/awake_screen.h"
#include "core/platform/desktop/desktop_window_service.h"
#include "core/state/state_holder.h"

#include <QtQml/qqmlregistration.h>

// Keeps the screen on while a view shows a call and the window is visible.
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
        if (isAwake == state())
            return;
        m_window = isAwake ? followWindow() : Subscription();
        emit(isAwake);
    }

private:
    static Subscription followWindow()
    {
        return services().resolve<DesktopWindowService>()->isWindowExposed.subscribe(
            [inhibition = Subscription()](bool isExposed) mutable {
                inhibition
                    = isExposed ? keepScreenAwake(tr("A call is in progress.")) : Subscription();
            });
    }

    Subscription m_window;
};
