#pragma once

#include "core/platform/desktop_window_service.h"
#include "core/state/state_holder.h"

#include <QDBusServiceWatcher>
#include <QtQml/qqmlregistration.h>

struct ShowWindowUseCase {
    std::shared_ptr<DesktopWindowService> window;

    void operator()() const { window->showWindow(); }
};

struct CloseWindowUseCase {
    std::shared_ptr<DesktopWindowService> window;

    void operator()() const { window->closeWindow(); }
};

// The icon in the desktop's tray. The state says whether the desktop has one.
class TrayCubit : public StateHolder<bool> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(bool state READ state NOTIFY stateChanged)

public:
    explicit TrayCubit(QObject* parent = nullptr);

    Q_INVOKABLE void start();
    Q_INVOKABLE void showWindow() { m_showWindow(); }
    Q_INVOKABLE void closeWindow() { m_closeWindow(); }

    // Only a tray icon can bring a closed window back.
    Q_INVOKABLE void keepRunningWithoutWindow(bool isIconShown);

private Q_SLOTS:
    void lookForTray();

private:
    ShowWindowUseCase m_showWindow;
    CloseWindowUseCase m_closeWindow;
    QDBusServiceWatcher m_trays;
};
