#pragma once

#ifndef Q_MOC_RUN
#include <exception>
#include <functional>
#include <source_location>
#endif

class QQmlEngine;

// Takes errors to a crash-reporting service. While there is none, crash reporting is off.
using CrashReporter = std::function<void(std::exception_ptr error, bool isFatal)>;

// What no other code caught is logged, reported and survived.
void installErrorGuard(CrashReporter reporter = {});

// Of a start-up step, or a coroutine that nobody awaited.
void onZonedError(
    std::exception_ptr error, std::source_location origin = std::source_location::current());

// Of an event's handler.
void onPlatformError(std::exception_ptr error);

// Of a view.
void logFrameworkErrors(QQmlEngine& engine);
