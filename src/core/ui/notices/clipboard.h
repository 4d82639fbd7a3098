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

    // Sets the text that the middle mouse button pastes, on desktops that support it.
    Q_INVOKABLE void offerSelection(const QString& text);
};
