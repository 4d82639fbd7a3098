#include "core/platform/desktop/desktop_window_service.h"

#include "core/platform/mobile_platform.h"
#include "core/platform/x11_replies.h"

#include <QEvent>
#include <QGuiApplication>
#include <QRasterWindow>
#include <QScreen>
#include <QTimer>
#include <QtEndian>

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

bool isX11()
{
    return QGuiApplication::platformName() == u"xcb";
}

bool isWayland()
{
    return QGuiApplication::platformName().startsWith(u"wayland");
}

// Shows a hidden window again. Unlike show(), keeps it maximised.
void showAgain(QWindow* window)
{
    const bool opensMaximized
        = !window->isVisible() && window->windowStates() & Qt::WindowMaximized && isWayland();
    // If a window is already maximised when it opens, GNOME later restores it half off the screen.
    if (opensMaximized) {
        window->setWindowStates(window->windowStates() & ~Qt::WindowMaximized);
        QObject::connect(
            window, &QWindow::activeChanged, window,
            [window] { window->setWindowStates(window->windowStates() | Qt::WindowMaximized); },
            Qt::SingleShotConnection);
    }
    window->setVisible(true);
}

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
            showAgain(m_window);
        }
        deleteLater();
    }

    QWindow* m_window;
};

// On X11, a closed window that is shown again would get a new place.
void keepPlace(QWindow* window)
{
    const auto follow = [window, place = QRect()](bool isVisible) mutable {
        const bool isMaximized
            = window->windowStates() & (Qt::WindowMaximized | Qt::WindowFullScreen);
        if (!isVisible) {
            place = isMaximized ? QRect() : window->frameGeometry();
        } else if (!place.isNull()) {
            // The title bar's lower edge, because the upper one may be above the screen.
            const bool isOnScreen = QGuiApplication::screenAt({place.center().x(), window->y()});
            window->setFramePosition(isOnScreen
                    ? place.topLeft()
                    : QGuiApplication::primaryScreen()->availableGeometry().topLeft());
        }
    };
    QObject::connect(window, &QWindow::visibleChanged, window, follow);
}

// X11 desktops hide the windows of other workspaces, and Qt doesn't activate hidden windows. So the
// window moves to the current workspace, unless it is on all.
void restoreOnCurrentWorkspace(QWindow* window)
{
    auto* display = qGuiApp->nativeInterface<QNativeInterface::QX11Application>()->connection();
    const quint32 root = xcb_setup_roots_iterator(xcb_get_setup(display)).data->root;
    const auto id = quint32(window->winId());
    QByteArray workspace = x11Property(display, id, "_NET_WM_DESKTOP");
    if (workspace != "\xff\xff\xff\xff")
        workspace = x11Property(display, root, "_NET_CURRENT_DESKTOP");
    if (workspace.size() != sizeof(quint32))
        return;
    const auto ask = [&](const char* request, quint32 first, quint32 second) {
        xcb_client_message_event_t message{.response_type = XCB_CLIENT_MESSAGE,
            .format = 32,
            .window = id,
            .type = x11Atom(display, request)};
        message.data.data32[0] = first;
        message.data.data32[1] = second;
        xcb_send_event(display, false, root,
            XCB_EVENT_MASK_SUBSTRUCTURE_REDIRECT | XCB_EVENT_MASK_SUBSTRUCTURE_NOTIFY,
            reinterpret_cast<const char*>(&message));
    };
    const auto number = qFromUnaligned<quint32>(workspace.data());
    const quint32 program = 1;
    const quint32 user = 2; // who wants it
    ask("_NET_WM_DESKTOP", number, program); // Openbox restores no windows of other workspaces
    window->setWindowStates(window->windowStates() & ~Qt::WindowMinimized);
    ask("_NET_WM_DESKTOP", number, program); // MATE removes restored windows from the others
    ask("_NET_ACTIVE_WINDOW", user, XCB_CURRENT_TIME); // Openbox may refuse it to programs
}

} // namespace

// The desktop sets this variable to a token that allows the program to activate its window.
static constexpr auto activationToken = "XDG_ACTIVATION_TOKEN";

void DesktopWindowService::attachWindow(QWindow* window)
{
    m_window = window;
    qunsetenv(activationToken); // the token is valid only for the start
    new ExposureFollower(window, m_isWindowExposed);
    if (isX11())
        keepPlace(window);
    QObject::connect(window, &QWindow::visibleChanged, window,
        [isVisible = m_isWindowVisible](bool visible) { isVisible.set(visible); });
}

void DesktopWindowService::showWindow()
{
    if (!m_window)
        return;
    if (isX11() && m_window->isVisible() && !m_isWindowExposed.value())
        restoreOnCurrentWorkspace(m_window);
    if (m_window->windowStates() & Qt::WindowMinimized)
        m_window->setWindowStates(m_window->windowStates() & ~Qt::WindowMinimized);
    const bool staysBehind
        = !m_window->isActive() && qEnvironmentVariableIsEmpty(activationToken) && isWayland();
    if (staysBehind && m_window->isVisible() && !isMobilePlatform()) {
        new WindowActivator(m_window);
        return;
    }
    if (staysBehind)
        m_window->setVisible(false);
    showAgain(m_window);
    m_window->raise();
    m_window->requestActivate();
}

void DesktopWindowService::closeWindow()
{
    if (m_window)
        m_window->close();
}
