import QtQuick

import Orvo.Ui

// A small button at the end of a field.
KitTapArea {
    id: root

    required property string icon
    property color tint: "transparent"

    implicitWidth: 24
    implicitHeight: 24
    focusPolicy: Qt.TabFocus // a click leaves the focus in the field

    contentItem: SvgIcon {
        icon: root.icon
        tint: root.tint
    }
}
