#include "app/startup/application.h"

#include "app/startup/error_guard.h"

bool Application::notify(QObject* receiver, QEvent* event)
{
    try {
        return QGuiApplication::notify(receiver, event);
    } catch (...) {
        onPlatformError(std::current_exception());
        return true;
    }
}
