#pragma once

#include "core/di/environment.h"
#include "core/platform/desktop/desktop_window_service.h"
#include "core/state/state_holder.h"

#include <QtQml/qqmlregistration.h>

// The main window, as the rest of the program knows it.
class AppWindowCubit : public StateHolderBase {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QString title READ title CONSTANT)
    Q_PROPERTY(bool isTest READ isTest CONSTANT)

public:
    explicit AppWindowCubit(QObject* parent = nullptr);

    QString title() const;
    bool isTest() const { return ::isTest(); }

    // Whether the screen has room for a window of this size, with its frame and the desktop's bars.
    Q_INVOKABLE static bool hasRoomFor(int width, int height);

    Q_INVOKABLE void start(QWindow* window) { m_window->attachWindow(window); }

private:
    std::shared_ptr<DesktopWindowService> m_window;
};
