#pragma once

#include "core/ui/forms/shown_failure.h"
#include "core/ui/validation/field_error.h"

#include <QtQml/qqml.h>

// The texts for failures, in the language of the interface. If a text is empty, nothing is shown,
// because the view reacts in another way.
QString errorMessageFor(const FieldError& error);
QString errorMessageFor(const ShownFailure& failure);

// For QML. Views call ErrorMessages instead, which also updates the text when the language changes.
class FailureWording : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON

public:
    using QObject::QObject;

    // Returns undefined if `failure` is neither a FieldError nor a ShownFailure.
    Q_INVOKABLE static QVariant messageFor(const QVariant& failure);
};
