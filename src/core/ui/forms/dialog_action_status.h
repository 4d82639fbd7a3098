#pragma once

#include <QObject>
#include <QtQml/qqmlregistration.h>

// The progress of a form's request.
namespace DialogActionStatus {
Q_NAMESPACE
QML_ELEMENT

enum Type { None, Processing, Successful, Error };
Q_ENUM_NS(Type)
} // namespace DialogActionStatus
