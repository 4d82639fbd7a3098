import QtQuick

// Runs its action when its content is pressed for a second.
Item {
    id: root

    property var action: null

    implicitWidth: childrenRect.width
    implicitHeight: childrenRect.height

    TapHandler {
        enabled: root.action !== null
        longPressThreshold: 1
        onLongPressed: root.action()
    }
}
