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
}

bool AppWindowCubit::hasRoomFor(int width, int height)
{
    static constexpr int bars = 80;
    const QSize screen = QGuiApplication::primaryScreen()->availableSize();
    return width <= screen.width() && height + bars <= screen.height();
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

// A phone's back key does what Escape does, for that is what menus and dialogs know.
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
