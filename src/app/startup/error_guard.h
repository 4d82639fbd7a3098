#pragma once

#ifndef Q_MOC_RUN
#include <exception>
#include <functional>
#include <source_location>
#endif

class QQmlEngine;

// Sends errors to a crash-reporting service. There is none yet, so the program passes no function.
using CrashReporter = std::function<void(std::exception_ptr error, bool isFatal)>;

// Logs and reports uncaught exceptions. The program continues.
void installErrorGuard(CrashReporter reporter = {});

// For exceptions from a start-up step, or from a coroutine that isn't awaited.
void onZonedError(
    std::exception_ptr error, std::source_location origin = std::source_location::current());

// For exceptions from event handlers.
void onPlatformError(std::exception_ptr error);

// For warnings and errors in QML.
void logFrameworkErrors(QQmlEngine& engine);
