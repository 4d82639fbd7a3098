import QtQuick

import Orvo.Ui

// A small round button with a plus.
KitFlatButton {
    id: root

    required property color normalColor
    required property color hoverColor

    text: qsTr("Add")
    fillColor: isTouched ? hoverColor : normalColor
    contentColor: AppTheme.white
    implicitWidth: 32
    implicitHeight: 32
    padding: 9
    radius: 16

    contentItem: Item {
        ThemedSvgIcon {
            visible: !root.loading
            icon: IconAssets.white_plus
            size: 14
        }

        KitLoader {
            visible: root.loading
            size: 14
        }
    }
}
