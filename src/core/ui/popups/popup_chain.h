#pragma once

#include <QQuickItem>

// Popups from which others were opened, such as a panel with the menu of its text field.
class PopupChain : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON

public:
    using QObject::QObject;

    // Whether an item is in a popup's content, or in another popup that was opened from there.
    Q_INVOKABLE static bool contains(const QQuickItem* content, const QQuickItem* item);
};
