#pragma once

#include "core/async/stream.h"

#include <QPointer>
#include <QWindow>

// The main window, for those who don't draw it: the tray, notifications and a second start.
class DesktopWindowService {
    ValuePublisher<bool> m_isWindowVisible{true};
    ValuePublisher<bool> m_isWindowExposed{true};

public:
    const ValueStream<bool> isWindowVisible = m_isWindowVisible;

    // Whether any of it can be seen; the keyboard may be elsewhere.
    const ValueStream<bool> isWindowExposed = m_isWindowExposed;

    void attachWindow(QWindow* window);

    // Brings the window back and to the front.
    void showWindow();

    // As the window's own close button: ends the program unless a tray icon keeps it.
    void closeWindow();

private:
    QPointer<QWindow> m_window;
};
