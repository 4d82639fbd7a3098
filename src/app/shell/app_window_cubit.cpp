#include "app/shell/app_window_cubit.h"

#include "core/di/service_container.h"

using namespace Qt::StringLiterals;

AppWindowCubit::AppWindowCubit(QObject* parent)
    : StateHolderBase(parent)
    , m_window(services().resolve<DesktopWindowService>())
{
}

QString AppWindowCubit::title() const
{
    return isTest() ? u"Orvo (DEV)"_s : u"Orvo"_s;
}
