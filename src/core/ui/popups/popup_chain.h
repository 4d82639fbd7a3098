#pragma once

#include <QQuickItem>

// Popups that were opened from each other, such as a panel and the menu of its text field.
class PopupChain : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON

public:
    using QObject::QObject;

    // Whether `item` is inside a popup's `content` or inside another popup that was opened from
    // there.
    Q_INVOKABLE static bool contains(const QQuickItem* content, const QQuickItem* item);
};
