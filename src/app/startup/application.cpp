#include "app/startup/application.h"

#include "app/startup/error_guard.h"
#include "core/database/local_database.h"
#include "core/di/service_container.h"
#include "core/log/log.h"
#include "core/ui/qt_internals.h"

#include <QThread>

[[noreturn]] static void endWithoutViews()
{
    logError(QStringLiteral("An exception has crossed the views: the program ends"));
    try {
        services().resolve<LocalDatabase>()->finish();
    } catch (...) {
        logInfo(QStringLiteral("Nobody's database is open"));
    }
    std::fflush(nullptr);
    std::_Exit(EXIT_FAILURE);
}

bool Application::notify(QObject* receiver, QEvent* event)
{
    // Other threads have events too, but no views.
    const QPointer views = QThread::currentThread() == thread() ? guardedViews : nullptr;
    const ViewActivity before = viewActivity(views);
    bool isHandled = true;
    try {
        isHandled = QGuiApplication::notify(receiver, event);
    } catch (...) {
        onPlatformError(std::current_exception());
    }
    if (views && viewActivity(views) != before)
        endWithoutViews();
    return isHandled;
}

// Whoever quits has asked the user, or is the desktop whose session ends: the window isn't asked to
// close, for it could refuse.
bool Application::event(QEvent* event)
{
    if (event->type() != QEvent::Quit)
        return QGuiApplication::event(event);
    exit();
    return true;
}
