pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Organization
import Orvo.Ui

// A group's name above all that belongs to it. Name and menu stay in the part that is in sight.
BoardTile {
    id: root

    required property real sightBegin
    required property real sightEnd
    required property bool isMenuOpen

    signal menuWanted(byKeyboard: bool)

    control: button

    Rectangle {
        anchors.fill: parent
        radius: 12
        color: root.item.color
    }

    RowLayout {
        readonly property real least: Math.min(root.width, 200)
        readonly property real begin: Math.max(0, Math.min(root.sightBegin - root.x, root.width - least))
        readonly property real end: Math.min(root.width, Math.max(root.sightEnd - root.x, begin + least))

        x: begin + 16
        width: end - begin - 32
        height: parent.height
        spacing: 8

        AppText {
            style: AppTextStyles.semiBold16.withColor(AppTheme.white)
            text: root.item.name
            maximumLineCount: 1
            elide: Text.ElideRight
            Layout.fillWidth: true
        }

        KitPopover {
            visible: root.isEditable
            direction: KitPopover.Down
            offset: 16
            waitDuration: 1000
            popover: root.isMenuOpen ? null : hint

            TapTargetIconButton {
                id: button

                icon: IconAssets.more
                tint: AppTheme.white
                text: qsTr("Manage groups")
                // Arrow keys lead to it. A press that took the keyboard from the menu would close it first.
                focusPolicy: root.isMenuOpen ? Qt.NoFocus : Qt.ClickFocus
                action: () => root.menuWanted(visualFocus)

                Accessible.role: Accessible.ButtonMenu
                Accessible.description: root.item.groupPath
            }
        }

        SvgIcon {
            visible: !root.isEditable
            icon: IconAssets.group
            tint: AppTheme.white
        }
    }

    Component {
        id: hint

        AppText {
            style: AppTextStyles.regular12
            text: button.text
        }
    }
}
