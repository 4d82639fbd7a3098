#pragma once

#include "core/di/environment.h"
#include "core/platform/desktop/desktop_window_service.h"
#include "core/platform/mobile_platform.h"
#include "core/state/state_holder.h"

#include <QSize>
#include <QtQml/qqmlregistration.h>

class QScreen;

// The title and sizes of the program's window.
class AppWindowCubit : public StateHolderBase {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QString title READ title CONSTANT)
    Q_PROPERTY(bool isTest READ isTest CONSTANT)
    Q_PROPERTY(bool isMobilePlatform READ isMobilePlatform CONSTANT)
    Q_PROPERTY(QSize minimumSize READ minimumSize NOTIFY screensChanged)

public:
    explicit AppWindowCubit(QObject* parent = nullptr);

    QString title() const;
    bool isTest() const { return ::isTest(); }
    bool isMobilePlatform() const { return ::isMobilePlatform(); }

    // The space for the window on the primary screen, without the window's frame and the desktop's
    // panels.
    Q_INVOKABLE static QSize availableScreenSize();

    // Fits on every screen: on Wayland, the program ends if a maximized window is larger than its
    // screen.
    static QSize minimumSize();

    Q_INVOKABLE void start(QWindow* window);

Q_SIGNALS:
    void screensChanged();

protected:
    bool eventFilter(QObject* window, QEvent* event) override;

private:
    void follow(const QScreen* screen);

    std::shared_ptr<DesktopWindowService> m_window;
};
