#include "core/platform/desktop/desktop_window_service.h"

#include <QEvent>
#include <QGuiApplication>

namespace {

// QWindow::isExposed() has no signal.
class ExposureFollower : public QObject {
public:
    ExposureFollower(QWindow* window, ValuePublisher<bool> isExposed)
        : QObject(window)
        , m_isExposed(std::move(isExposed))
    {
        window->installEventFilter(this);
    }

    bool eventFilter(QObject* window, QEvent* event) override
    {
        if (event->type() == QEvent::Expose)
            m_isExposed.set(static_cast<QWindow*>(window)->isExposed());
        return false;
    }

private:
    ValuePublisher<bool> m_isExposed;
};

} // namespace

// With it the desktop lets the program come to the front.
static constexpr auto activationToken = "XDG_ACTIVATION_TOKEN";

void DesktopWindowService::attachWindow(QWindow* window)
{
    m_window = window;
    qunsetenv(activationToken); // the one for the start
    new ExposureFollower(window, m_isWindowExposed);
    QObject::connect(window, &QWindow::visibleChanged, window,
        [isVisible = m_isWindowVisible](bool visible) { isVisible.set(visible); });
}

void DesktopWindowService::showWindow()
{
    if (!m_window)
        return;
    if (m_window->windowStates() & Qt::WindowMinimized)
        m_window->setWindowStates(m_window->windowStates() & ~Qt::WindowMinimized);
    // Without a token, some desktops leave a window behind the others, but not one that is new.
    const bool staysBehind = !m_window->isActive() && qEnvironmentVariableIsEmpty(activationToken)
        && QGuiApplication::platformName().startsWith(u"wayland");
    if (staysBehind)
        m_window->setVisible(false);
    m_window->setVisible(true); // show() would make a maximised one small
    m_window->raise();
    m_window->requestActivate();
}

void DesktopWindowService::closeWindow()
{
    if (m_window)
        m_window->close();
}
