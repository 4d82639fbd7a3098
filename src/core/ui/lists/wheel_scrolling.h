#pragma once

#include <QQuickItem>

// How far wheels and, on X11, touchpads scroll a view.
class WheelScrolling : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON

public:
    using QObject::QObject;

    // `view` is a Flickable. `deceleration` has the unit of its `flickDeceleration`.
    Q_INVOKABLE static void setDeceleration(QQuickItem* view, qreal deceleration);
};
