#pragma once

#include "core/ui/notices/snackbar_message.h"

// A screen's way to its notices: the areas of the screen listen and show them.
class SnackbarController : public QObject {
    Q_OBJECT
    QML_ELEMENT

public:
    using QObject::QObject;

    // A persistent notice stays until hide(), the others for three seconds in any case.
    Q_INVOKABLE void showError(const QString& text, bool persistent = false);
    Q_INVOKABLE void showInfo(const QString& text, bool persistent = false);
    Q_INVOKABLE void showSuccess(const QString& text, bool persistent = false);

    // Something is under way. It stays until hide().
    Q_INVOKABLE void showProgress(const QString& text);

Q_SIGNALS:
    void show(const SnackbarMessage& message, bool persistent);
    void hide();
};
