#pragma once

#include <QString>

#ifndef Q_MOC_RUN
#include <exception>
#include <source_location>
#endif

// The program's diagnostics. Each entry has the name of the function that writes it. Texts never
// hold a secret, a message or a person's name.
void logError(const QString& message, std::exception_ptr error = {},
    std::source_location origin = std::source_location::current());
void logError(const QString& message, const std::exception& error,
    std::source_location origin = std::source_location::current());
void logWarning(
    const QString& message, std::source_location origin = std::source_location::current());
void logInfo(const QString& message, std::source_location origin = std::source_location::current());
void logDebug(
    const QString& message, std::source_location origin = std::source_location::current());

// Nothing is logged from this thread while one lives. For libraries that name what must stay
// secret.
class LogPause {
public:
    LogPause();
    ~LogPause();
    Q_DISABLE_COPY_MOVE(LogPause)
};

// From here on every entry, also those of the libraries, is a line on the console with its time,
// its level and the function that wrote it.
void initLogging();
