#include "core/platform/desktop/app_lifecycle_holder.h"

#include <QGuiApplication>

AppLifecycleHolder::AppLifecycleHolder(std::shared_ptr<DesktopWindowService> window)
    : m_window(std::move(window))
    , m_visibility(m_window->isWindowVisible.subscribe([this](bool) { update(); }))
{
    if (!qGuiApp)
        return;
    connect(qGuiApp, &QGuiApplication::applicationStateChanged, this, &AppLifecycleHolder::follow);
    follow(QGuiApplication::applicationState());
}

void AppLifecycleHolder::follow(Qt::ApplicationState state)
{
    m_state = state;
    update();
}

// Qt may report the program as active even while its window is hidden in the tray.
void AppLifecycleHolder::update() const
{
    m_isResumed.set(m_state == Qt::ApplicationActive && m_window->isWindowVisible.value());
}
