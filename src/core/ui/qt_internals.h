#pragma once

#include <QObject>
#include <QString>

#include <functional>

class QKeyEvent;
class QQmlEngine;
class QQuickItem;
class QQuickWindow;

// What Qt 6.4 knows but tells by its private headers only. Nobody else includes those, but for what
// derives from Qt's own classes.

// What the views are just doing. An exception on its way through them doesn't set it back.
struct ViewActivity {
    const void* call = nullptr;
    const void* creation = nullptr;

    bool operator==(const ViewActivity&) const = default;
};
ViewActivity viewActivity(const QQmlEngine* engine);

// Why the keyboard went where it is now.
Qt::FocusReason lastFocusReason(QQuickWindow* window);

// Gives a key that was pressed elsewhere to the input method of the focused editor, if there is
// one. True: it will write something itself.
bool offerToInputMethod(const QKeyEvent& key);

// The menu, dialog or bubble that an item of the window's overlay shows. What darkens the rest
// shows none.
const QObject* popupOf(const QQuickItem* item);
// What a popup belongs to, such as the button of a menu.
const QQuickItem* ownerOf(const QObject* popup);
// Whether it is open, and a press can choose something in it or close it. A bubble that explains
// something leaves presses alone.
bool isOpenForPresses(const QObject* popup);

// The `Accessible.description` that a view gives to its control.
QString accessibleDescription(const QQuickItem* control);
QMetaObject::Connection whenDescriptionChanges(
    const QQuickItem* control, const QObject* receiver, const std::function<void()>& action);
