#include "core/platform/desktop/desktop_window_service.h"

void DesktopWindowService::attachWindow(QWindow* window)
{
    m_window = window;
    QObject::connect(window, &QWindow::visibleChanged, window,
        [isVisible = m_isWindowVisible](bool visible) { isVisible.set(visible); });
}

void DesktopWindowService::showWindow()
{
    if (!m_window)
        return;
    if (m_window->windowStates() & Qt::WindowMinimized)
        m_window->setWindowStates(m_window->windowStates() & ~Qt::WindowMinimized);
    m_window->setVisible(true); // show() would make a maximised one small
    m_window->raise();
    m_window->requestActivate();
}

void DesktopWindowService::closeWindow()
{
    if (m_window)
        m_window->close();
}
