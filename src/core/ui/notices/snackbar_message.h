#pragma once

#include <QObject>
#include <QtQml/qqmlregistration.h>

namespace QVSnackbarMessageType {
Q_NAMESPACE
QML_ELEMENT

enum Type { Success, Error, Info };
Q_ENUM_NS(Type)
} // namespace QVSnackbarMessageType

// A short notice in the user's language, with the path of its icon.
struct SnackbarMessage {
    Q_GADGET
    QML_VALUE_TYPE(snackbarMessage)
    Q_PROPERTY(QString text MEMBER text)
    Q_PROPERTY(QVSnackbarMessageType::Type kind MEMBER kind)
    Q_PROPERTY(QString icon MEMBER icon)

public:
    QString text;
    QVSnackbarMessageType::Type kind = QVSnackbarMessageType::Info;
    QString icon;

    bool operator==(const SnackbarMessage&) const = default;
};
