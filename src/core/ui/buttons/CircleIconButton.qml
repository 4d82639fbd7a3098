import QtQuick

import Orvo.Ui

// A round button with an icon in its style's content colour.
KitFlatButton {
    id: root

    required property string icon
    property real iconSize: 24
    property real diameter: 40

    implicitWidth: diameter
    implicitHeight: diameter
    padding: (diameter - iconSize) / 2
    radius: diameter / 2

    contentItem: ThemedSvgIcon {
        icon: root.icon
        size: root.iconSize
    }
}
