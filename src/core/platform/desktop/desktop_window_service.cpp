#include "core/platform/desktop/desktop_window_service.h"

#include "core/platform/mobile_platform.h"

#include <QEvent>
#include <QGuiApplication>
#include <QRasterWindow>
#include <QTimer>

using namespace std::chrono_literals;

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

// Some Wayland desktops leave a window behind the others, but not one that is new, and who has the
// keyboard may pass it on. So this one comes, too small to be seen, and calls the window, which
// stays in its place.
class Herald : public QRasterWindow {
public:
    explicit Herald(QWindow* window)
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
    // Where it wasn't heard, the window itself becomes a new one, wherever the desktop puts that.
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
    const bool staysBehind = !m_window->isActive() && qEnvironmentVariableIsEmpty(activationToken)
        && QGuiApplication::platformName().startsWith(u"wayland");
    if (staysBehind && m_window->isVisible() && !isMobilePlatform()) {
        new Herald(m_window);
        return;
    }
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
