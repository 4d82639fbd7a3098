/*
 * Turns four kinds of session failure into translated sentences for the user, looked up at each
 * call in one shared translation context.
 */
#include "core/messaging/session_failures.h"

#include <QCoreApplication>

namespace {
// The struct's name is the context under which translations are found, so renaming it would detach
// those filed under it.
struct SessionFailures {
    Q_DECLARE_TR_FUNCTIONS(SessionFailures)
};
}

std::optional<QString> SessionStartException::message() const
{
    return SessionFailures::tr("Failed to log in. Please try again later.");
}

std::optional<QString> SessionEndedByServer::message() const
{
    return SessionFailures::tr("Your session has ended. Please sign in again.");
}

std::optional<QString> KeyStorageFailure::message() const
{
    return SessionFailures::tr(
        "Orvo can't reach this computer's keyring. Unlock it and sign in again.");
}

std::optional<QString> FileStorageFailure::message() const
{
    return SessionFailures::tr("Orvo can't open your data on this computer. Make sure that the "
                               "disk isn't full, then sign in again.");
}
