#pragma once

#include "core/ui/notices/snackbar_message.h"

// Shows notices on a screen. The screen's InlineSnackbarArea handles the signals.
class SnackbarController : public QObject {
    Q_OBJECT
    QML_ELEMENT

public:
    using QObject::QObject;

    // A persistent notice stays until hide(). Other notices always stay for three seconds.
    Q_INVOKABLE void showError(const QString& text, bool persistent = false);
    Q_INVOKABLE void showInfo(const QString& text, bool persistent = false);
    Q_INVOKABLE void showSuccess(const QString& text, bool persistent = false);

    // Shows that an action is running. The notice stays until hide().
    Q_INVOKABLE void showProgress(const QString& text);

Q_SIGNALS:
    void show(const SnackbarMessage& message, bool persistent);
    void hide();
};
