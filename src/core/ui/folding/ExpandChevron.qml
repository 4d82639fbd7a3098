import QtQuick

// An arrow that turns over while its section is open.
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
