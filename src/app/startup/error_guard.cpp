#include "app/startup/error_guard.h"

#include "core/async/task.h"
#include "core/log/log.h"

#include <QQmlEngine>

using namespace Qt::StringLiterals;

static CrashReporter crashReporter;

static void report(std::exception_ptr error, bool isFatal)
{
    if (crashReporter)
        crashReporter(error, isFatal);
}

void installErrorGuard(CrashReporter reporter)
{
    crashReporter = std::move(reporter);
    unhandledErrorHandler = onZonedError;
}

void onZonedError(std::exception_ptr error, std::source_location origin)
{
    logError(u"Zoned error"_s, error, origin);
    report(error, false);
}

void onPlatformError(std::exception_ptr error)
{
    logError(u"Platform error"_s, error);
    report(error, true);
}

void logFrameworkErrors(QQmlEngine& engine)
{
    engine.setOutputWarningsToStandardError(false);
    QObject::connect(&engine, &QQmlEngine::warnings, &engine, [](const QList<QQmlError>& errors) {
        for (const QQmlError& error : errors) {
            logError(u"Framework error: "_s + error.toString());
            report(
                std::make_exception_ptr(std::runtime_error(error.toString().toStdString())), false);
        }
    });
}
