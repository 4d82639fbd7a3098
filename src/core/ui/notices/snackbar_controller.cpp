/*
 * Turns each kind of notice into a show signal with its text, type and icon path, and stores
 * nothing itself.
 */
#include "core/ui/notices/snackbar_controller.h"

using namespace Qt::StringLiterals;

void SnackbarController::showError(const QString& text, bool persistent)
{
    Q_EMIT show({text, QVSnackbarMessageType::Error, u"assets/images/svg/error.svg"_s}, persistent);
}

void SnackbarController::showInfo(const QString& text, bool persistent)
{
    Q_EMIT show({text, QVSnackbarMessageType::Info, u"assets/images/svg/info.svg"_s}, persistent);
}

void SnackbarController::showSuccess(const QString& text, bool persistent)
{
    Q_EMIT show(
        {text, QVSnackbarMessageType::Success, u"assets/images/svg/tick_small.svg"_s}, persistent);
}

void SnackbarController::showProgress(const QString& text)
{
    // Has the same type as showInfo, so only the icon and the fixed persistence differ.
    Q_EMIT show({text, QVSnackbarMessageType::Info, u"assets/images/svg/refresh.svg"_s}, true);
}
