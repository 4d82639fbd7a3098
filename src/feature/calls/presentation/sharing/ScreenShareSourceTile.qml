import QtQuick
import QtQuick.Layouts

import Orvo.Calls
import Orvo.Ui

// A window or a screen that can be shared.
KitTapArea {
    id: root

    required property var item
    required property bool chosen

    padding: 12
    focusPolicy: Qt.NoFocus // arrow keys move between the tiles

    Accessible.role: Accessible.ListItem
    Accessible.selected: chosen

    contentItem: ColumnLayout {
        spacing: 12

        ScreenThumbnail {
            picture: root.item.thumbnail
            Layout.fillWidth: true
            Layout.fillHeight: true
        }

        AppText {
            visible: text !== ""
            text: root.text
            style: AppTextStyles.regular14
            maximumLineCount: 1
            elide: Text.ElideRight
            Layout.fillWidth: true
            Accessible.ignored: true
        }
    }

    background: Rectangle {
        radius: 12
        color: root.chosen ? AppTheme.brandYellow : "transparent"
        border.width: 2
        border.color: root.hovered ? AppTheme.brandYellow : "transparent"

        FocusFrame {
            anchors.fill: parent
            visible: root.activeFocus && root.chosen
            radius: parent.radius
            distance: 0
        }
    }
}
