#pragma once

#include "core/async/stream.h"

#include <QPointer>
#include <QWindow>

// Shows and closes the main window, for example when the user clicks a notification or starts the
// program again.
class DesktopWindowService {
    ValuePublisher<bool> m_isWindowVisible{true};
    ValuePublisher<bool> m_isWindowExposed{true};

public:
    const ValueStream<bool> isWindowVisible = m_isWindowVisible;

    // Whether a part of the window is visible on the screen, with or without the focus.
    const ValueStream<bool> isWindowExposed = m_isWindowExposed;

    void attachWindow(QWindow* window);

    // Shows a hidden or minimised window again, and moves it to the front.
    void showWindow();

    // Like the window's close button, this ends the program if there is no tray icon.
    void closeWindow();

private:
    QPointer<QWindow> m_window;
};
