import QtQuick

// One of several views in the same place, which fade into each other.
Item {
    id: root

    property bool isShown: true
    property int duration: 300

    opacity: isShown ? 1 : 0
    visible: opacity > 0
    enabled: isShown

    Behavior on opacity {
        NumberAnimation {
            duration: root.duration
        }
    }
}
