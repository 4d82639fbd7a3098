#pragma once

#include <QString>

#ifndef Q_MOC_RUN
#include <exception>
#include <source_location>
#endif

// Write to the log. Each entry contains the name of the function that writes it. Texts must not
// contain secrets, messages or names of people.
void logError(const QString& message, std::exception_ptr error = {},
    std::source_location origin = std::source_location::current());
void logError(const QString& message, const std::exception& error,
    std::source_location origin = std::source_location::current());
void logWarning(
    const QString& message, std::source_location origin = std::source_location::current());
void logInfo(const QString& message, std::source_location origin = std::source_location::current());
void logDebug(
    const QString& message, std::source_location origin = std::source_location::current());

// While an object of this class exists, its thread logs nothing. For calls of libraries that log
// secrets.
class LogPause {
public:
    LogPause();
    ~LogPause();
    Q_DISABLE_COPY_MOVE(LogPause)
};

// Writes all entries, including Qt's own, to the console with the time, the level and the function.
void initLogging();
