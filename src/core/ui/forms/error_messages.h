#pragma once

#include "core/api/service_failure.h"
#include "core/ui/forms/shown_failure.h"
#include "core/ui/validation/field_error.h"

#include <QtQml/qqml.h>

// The words for failures, in the language of the interface. An empty text means that nothing is
// shown: the view reacts in another way.
QString errorMessageFor(const FieldError& error);
QString errorMessageFor(const ServiceFailure& failure);
QString errorMessageFor(const ShownFailure& failure);

namespace ServiceFailureKinds {
Q_NAMESPACE
QML_FOREIGN_NAMESPACE(ServiceFailure)
QML_NAMED_ELEMENT(ServiceFailure)
}

// For views, which call ErrorMessages: that also follows changes of the language.
class FailureWording : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON

public:
    using QObject::QObject;

    // Undefined for anything but a FieldError, a ServiceFailure or a ShownFailure.
    Q_INVOKABLE static QVariant messageFor(const QVariant& failure);
};
