/*
 * Each method wraps its text with a fixed message type and name and emits show(), passing
 * `persistent` on unchanged. Displaying the message is left to the signal's receivers.
 */
#include "core/ui/controls/snackbar_controller.h"

using namespace Qt::StringLiterals;

void SnackbarController::showError(const QString& text, bool persistent)
{
    Q_EMIT show({text, QVSnackbarMessageType::Error, u"error"_s}, persistent);
}

void SnackbarController::showInfo(const QString& text, bool persistent)
{
    Q_EMIT show({text, QVSnackbarMessageType::Info, u"info"_s}, persistent);
}

void SnackbarController::showSuccess(const QString& text, bool persistent)
{
    Q_EMIT show({text, QVSnackbarMessageType::Success, u"tick_small"_s}, persistent);
}
