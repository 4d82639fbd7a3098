#pragma once

#include "core/di/environment.h"
#include "core/platform/desktop/desktop_window_service.h"
#include "core/platform/mobile_platform.h"
#include "core/state/state_holder.h"

#include <QtQml/qqmlregistration.h>

// The main window, as the rest of the program knows it.
class AppWindowCubit : public StateHolderBase {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QString title READ title CONSTANT)
    Q_PROPERTY(bool isTest READ isTest CONSTANT)
    Q_PROPERTY(bool isMobilePlatform READ isMobilePlatform CONSTANT)

public:
    explicit AppWindowCubit(QObject* parent = nullptr);

    QString title() const;
    bool isTest() const { return ::isTest(); }
    bool isMobilePlatform() const { return ::isMobilePlatform(); }

    // Whether the screen has room for a window of this size, with its frame and the desktop's bars.
    Q_INVOKABLE static bool hasRoomFor(int width, int height);

    Q_INVOKABLE void start(QWindow* window);

protected:
    bool eventFilter(QObject* window, QEvent* event) override;

private:
    std::shared_ptr<DesktopWindowService> m_window;
};
