#pragma once

#include "core/ui/forms/shown_failure.h"
#include "core/ui/validation/field_error.h"

#include <QtQml/qqml.h>

// The words for failures, in the language of the interface. An empty text means that nothing is
// shown: the view reacts in another way.
QString errorMessageFor(const FieldError& error);
QString errorMessageFor(const ShownFailure& failure);

// For views, which call ErrorMessages: that also follows changes of the language.
class FailureWording : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON

public:
    using QObject::QObject;

    // Undefined for anything but a FieldError or a ShownFailure.
    Q_INVOKABLE static QVariant messageFor(const QVariant& failure);
};
