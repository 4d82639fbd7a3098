#pragma once

#include <QObject>
#include <QString>

#include <functional>

class QKeyEvent;
class QQmlEngine;
class QQuickItem;
class QQuickWindow;

// Functions that Qt 6.4 offers only in its private headers. Other files include those headers only
// to derive from Qt's classes.

// The QML engine's current JavaScript call and object creation; null if there is none. An exception
// that passes through the engine leaves them set.
struct ViewActivity {
    const void* call = nullptr;
    const void* creation = nullptr;

    bool operator==(const ViewActivity&) const = default;
};
ViewActivity viewActivity(const QQmlEngine* engine);

// The reason of the window's last focus change.
Qt::FocusReason lastFocusReason(QQuickWindow* window);

// Passes a key event of another item to the input method of the focused editor, if there is one.
// Returns true if the input method handles the key and will insert text itself.
bool offerToInputMethod(const QKeyEvent& key);

// The popup that an item of the window's overlay shows; null for any other item, such as the dimmer
// behind a dialog.
const QObject* popupOf(const QQuickItem* item);
// The item that a popup belongs to, such as the button of a menu.
const QQuickItem* ownerOf(const QObject* popup);
// Whether the popup is open and reacts to presses inside or outside it. Bubbles with explanations
// don't.
bool isOpenForPresses(const QObject* popup);

// Sets the deceleration of a Flickable after a wheel was turned. In Qt 6.4 it is the same as
// `flickDeceleration`.
void setWheelDeceleration(QQuickItem* flickable, qreal deceleration);

// The control's `Accessible.description`; empty if it has none.
QString accessibleDescription(const QQuickItem* control);
QMetaObject::Connection whenDescriptionChanges(
    const QQuickItem* control, const QObject* receiver, const std::function<void()>& action);
