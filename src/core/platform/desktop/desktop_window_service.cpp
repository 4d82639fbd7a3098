#include "core/platform/desktop/desktop_window_service.h"

#include "core/platform/mobile_platform.h"

#include <QEvent>
#include <QGuiApplication>
#include <QRasterWindow>
#include <QTimer>

using namespace std::chrono_literals;

namespace {

// Publishes changes of QWindow::isExposed(), which has no signal.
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

// Some Wayland desktops don't bring an existing window to the front. But they activate new windows,
// and an active window may activate another one. So this window, too small to be seen, opens for a
// moment and activates `window`, which keeps its position.
class WindowActivator : public QRasterWindow {
public:
    explicit WindowActivator(QWindow* window)
        : m_window(window)
    {
        QSurfaceFormat transparent;
        transparent.setAlphaBufferSize(8);
        setFormat(transparent);
        setFlags(Qt::FramelessWindowHint);
        setTitle(window->title());
        resize(1, 1);
        connect(this, &QWindow::activeChanged, window, [this] {
            if (isActive())
                m_window->requestActivate();
        });
        QTimer::singleShot(300ms, window, [this] { leave(); });
        show();
    }

private:
    // If this didn't work, `m_window` is hidden and shown again. The desktop then treats it as new,
    // but may change its position.
    void leave()
    {
        if (!m_window->isActive()) {
            m_window->setVisible(false);
            m_window->setVisible(true);
        }
        deleteLater();
    }

    QWindow* m_window;
};

} // namespace

// The desktop sets this variable to a token that allows the program to activate its window.
static constexpr auto activationToken = "XDG_ACTIVATION_TOKEN";

void DesktopWindowService::attachWindow(QWindow* window)
{
    m_window = window;
    qunsetenv(activationToken); // the token is valid only for the start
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
    const bool staysBehind = !m_window->isActive() && qEnvironmentVariableIsEmpty(activationToken)
        && QGuiApplication::platformName().startsWith(u"wayland");
    if (staysBehind && m_window->isVisible() && !isMobilePlatform()) {
        new WindowActivator(m_window);
        return;
    }
    if (staysBehind)
        m_window->setVisible(false);
    m_window->setVisible(true); // show() would restore the normal size of a maximised window
    m_window->raise();
    m_window->requestActivate();
}

void DesktopWindowService::closeWindow()
{
    if (m_window)
        m_window->close();
}
