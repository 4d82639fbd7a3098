#include "app/shell/app_window_cubit.h"

#include "core/di/service_container.h"

#include <QGuiApplication>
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
