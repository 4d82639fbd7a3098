#include "core/platform/app_lifecycle_holder.h"

#include <QGuiApplication>

AppLifecycleHolder::AppLifecycleHolder()
{
    if (!qGuiApp)
        return;
    connect(qGuiApp, &QGuiApplication::applicationStateChanged, this, &AppLifecycleHolder::follow);
    follow(QGuiApplication::applicationState());
}
