#pragma once

#include "core/ui/notices/snackbar_controller.h"

#include <QQmlEngine>

// Gives nested views access to the notices of their screen: `SnackbarScope.controller` belongs to
// the nearest InlineSnackbarArea around a view.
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
