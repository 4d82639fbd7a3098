#pragma once

#include <QColor>
#include <QObject>
#include <QtQml/qqmlregistration.h>

// What an avatar without a picture makes of a name.
class AvatarNames : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON

public:
    using QObject::QObject;

    // The first letter as people see it, which may be several characters.
    Q_INVOKABLE static QString initial(const QString& name);

    // From 0 to 359 degrees; the same name has the same colour on every machine.
    static int hue(const QString& name);
    Q_INVOKABLE static QColor background(const QString& name);
    Q_INVOKABLE static QColor letter(const QString& name);

    Q_INVOKABLE static bool isNumber(const QString& name);
};
