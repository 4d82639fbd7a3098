#pragma once

#include <QObject>
#include <QtQml/qqmlregistration.h>

// How far a form is that sends one request.
namespace DialogActionStatus {
Q_NAMESPACE
QML_ELEMENT

enum Type { None, Processing, Successful, Error };
Q_ENUM_NS(Type)
} // namespace DialogActionStatus
