#include "app/startup/application.h"

#include "app/startup/error_guard.h"
#include "core/database/local_database.h"
#include "core/di/service_container.h"
#include "core/log/log.h"
#include "core/ui/qt_internals.h"

#include <QSocketNotifier>
#include <QThread>

#include <csignal>
#include <sys/eventfd.h>

[[noreturn]] static void exitWithoutDestroyingViews()
{
    logError(QStringLiteral("An exception has reached QML: the program ends"));
    try {
        services().resolve<LocalDatabase>()->finish();
    } catch (...) {
        logInfo(QStringLiteral("No database is open"));
    }
    std::fflush(nullptr);
    std::_Exit(EXIT_FAILURE);
}

bool Application::notify(QObject* receiver, QEvent* event)
{
    // Other threads also have events, but no views.
    const QPointer views = QThread::currentThread() == thread() ? guardedViews : nullptr;
    const ViewActivity before = viewActivity(views);
    bool isHandled = true;
    try {
        isHandled = QGuiApplication::notify(receiver, event);
    } catch (...) {
        onPlatformError(std::current_exception());
    }
    if (views && viewActivity(views) != before)
        exitWithoutDestroyingViews();
    return isHandled;
}

// Ends the program without asking the window to close, because the window could refuse. Either the
// user was asked before, or the desktop's session ends.
bool Application::event(QEvent* event)
{
    if (event->type() != QEvent::Quit)
        return QGuiApplication::event(event);
    exit();
    return true;
}

static int endingSignals = -1; // an eventfd, because a signal handler may do little but write

void Application::endOnSignals()
{
    endingSignals = eventfd(0, EFD_CLOEXEC);
    auto* notifier = new QSocketNotifier(endingSignals, QSocketNotifier::Read, this);
    connect(notifier, &QSocketNotifier::activated, this, [notifier] {
        notifier->setEnabled(false);
        exit();
    });
    for (const int signal : {SIGHUP, SIGINT, SIGTERM}) {
        if (std::signal(signal, [](int) { eventfd_write(endingSignals, 1); }) == SIG_IGN)
            std::signal(signal, SIG_IGN); // for example after nohup
    }
}
