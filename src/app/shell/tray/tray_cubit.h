#pragma once

#include "core/platform/desktop/desktop_window_service.h"
#include "core/state/state_holder.h"

#include <QDBusServiceWatcher>
#include <QtQml/qqmlregistration.h>

// The icon in the desktop's tray. The state is true if the desktop has a tray.
class TrayCubit : public StateHolder<bool> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(bool state READ state NOTIFY stateChanged)

public:
    explicit TrayCubit(QObject* parent = nullptr);

    Q_INVOKABLE void start();
    Q_INVOKABLE void showWindow() { m_window->showWindow(); }
    Q_INVOKABLE void closeWindow() { m_window->closeWindow(); }

    // Sets whether the program keeps running when its window is closed. Without a tray icon, the
    // user couldn't open the window again.
    Q_INVOKABLE void keepRunningWithoutWindow(bool isIconShown);

private Q_SLOTS:
    void checkTray();

private:
    std::shared_ptr<DesktopWindowService> m_window;
    QDBusServiceWatcher m_trayWatcher;
};
