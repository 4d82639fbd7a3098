#pragma once

#include <QString>

#ifndef Q_MOC_RUN
#include <exception>
#endif

// The program's diagnostics. Texts begin with the name of the class that writes them and never
// hold a secret, a message or a name.
void logError(const QString& message, std::exception_ptr error = {});
void logWarning(const QString& message);
void logInfo(const QString& message);
void logDebug(const QString& message);
