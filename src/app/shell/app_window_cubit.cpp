#include "app/shell/app_window_cubit.h"

#include "core/di/service_container.h"

#include <QGuiApplication>
#include <QKeyEvent>
#include <QScreen>

using namespace Qt::StringLiterals;

AppWindowCubit::AppWindowCubit(QObject* parent)
    : StateHolderBase(parent)
    , m_window(services().resolve<DesktopWindowService>())
{
    for (const QScreen* screen : QGuiApplication::screens())
        follow(screen);
    connect(qGuiApp, &QGuiApplication::screenAdded, this, [this](const QScreen* screen) {
        follow(screen);
        Q_EMIT screensChanged();
    });
    connect(qGuiApp, &QGuiApplication::screenRemoved, this, &AppWindowCubit::screensChanged);
}

void AppWindowCubit::follow(const QScreen* screen)
{
    connect(screen, &QScreen::availableGeometryChanged, this, &AppWindowCubit::screensChanged);
}

// An estimate for the window's frame and the desktop's panels, whose sizes Wayland doesn't report.
static constexpr int panelSize = 80;

QSize AppWindowCubit::availableScreenSize()
{
    return QGuiApplication::primaryScreen()->availableSize() - QSize(0, panelSize);
}

QSize AppWindowCubit::minimumSize()
{
    if (::isMobilePlatform())
        return {0, 0};
    QSize size(940, 600); // fits on half of a Full HD screen
    for (const QScreen* screen : QGuiApplication::screens())
        size = size.boundedTo(screen->availableSize() - QSize(panelSize, panelSize));
    return size.expandedTo({0, 0});
}

QString AppWindowCubit::title() const
{
    return isTest() ? u"Orvo (DEV)"_s : u"Orvo"_s;
}

void AppWindowCubit::start(QWindow* window)
{
    m_window->attachWindow(window);
    if (isMobilePlatform())
        window->installEventFilter(this);
}

// Converts a phone's back key to Escape, which menus and dialogs handle.
bool AppWindowCubit::eventFilter(QObject* window, QEvent* event)
{
    if (event->type() != QEvent::KeyPress && event->type() != QEvent::KeyRelease)
        return false;
    const auto* key = static_cast<QKeyEvent*>(event);
    if (key->key() != Qt::Key_Back)
        return false;
    QKeyEvent escape(event->type(), Qt::Key_Escape, key->modifiers(), {}, key->isAutoRepeat());
    QCoreApplication::sendEvent(window, &escape);
    return true;
}
