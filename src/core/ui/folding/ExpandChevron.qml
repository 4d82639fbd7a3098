import QtQuick

// An arrow that points upwards while its section is expanded.
SvgIcon {
    id: root

    property bool expanded: false
    property int duration: 150

    rotation: expanded ? 180 : 0

    Behavior on rotation {
        NumberAnimation {
            duration: root.duration
        }
    }
}
