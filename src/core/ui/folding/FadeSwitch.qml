import QtQuick

// One of several contents of the same place: they fade into each other.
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
