#pragma once

#include <QObject>
#include <QtQml/qqmlregistration.h>

class Clipboard : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON

public:
    using QObject::QObject;

    Q_INVOKABLE void copyText(const QString& text);

    // For the middle mouse button, where the desktop has that.
    Q_INVOKABLE void offerSelection(const QString& text);
};
