#pragma once

#include <QColor>
#include <QObject>
#include <QtQml/qqmlregistration.h>

// The initial and the colours of an avatar without a picture.
class AvatarNames : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON

public:
    using QObject::QObject;

    // The first character as users see it, which may consist of several QChars.
    Q_INVOKABLE static QString initial(const QString& name);

    // In degrees from 0 to 359. The same name has the same colour on every computer.
    static int hue(const QString& name);
    Q_INVOKABLE static QColor background(const QString& name);
    Q_INVOKABLE static QColor letter(const QString& name);

    Q_INVOKABLE static bool isNumber(const QString& name);
};
