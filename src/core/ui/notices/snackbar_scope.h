#pragma once

#include "core/ui/notices/snackbar_controller.h"

#include <QQmlEngine>

// Gives views deep inside a screen the way to its notices: `SnackbarScope.controller` is that of
// the nearest area around them.
class SnackbarScope : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("It is attached to views.")
    QML_ATTACHED(SnackbarScope)
    Q_PROPERTY(SnackbarController* controller READ controller WRITE setController)

public:
    using QObject::QObject;

    static SnackbarScope* qmlAttachedProperties(QObject* view) { return new SnackbarScope(view); }

    SnackbarController* controller() const;
    void setController(SnackbarController* controller) { m_controller = controller; }

private:
    QPointer<SnackbarController> m_controller;
};
