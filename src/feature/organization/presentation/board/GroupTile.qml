pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Organization
import Orvo.Ui

// A group's header, above all its subgroups and people. The name and the menu stay in the visible
// part.
BoardTile {
    id: root

    required property real visibleLeft
    required property real visibleRight
    required property bool isMenuOpen

    signal menuRequested(byKeyboard: bool)

    control: button

    Rectangle {
        anchors.fill: parent
        radius: 12
        color: root.item.color
    }

    RowLayout {
        readonly property real minWidth: Math.min(root.width, 200)
        readonly property real begin: Math.max(0, Math.min(root.visibleLeft - root.x, root.width - minWidth))
        readonly property real end: Math.min(root.width, Math.max(root.visibleRight - root.x, begin + minWidth))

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
                // Reached with the arrow keys. While the menu is open, a click mustn't take the
                // focus: that would close the menu, and the click would open it again.
                focusPolicy: root.isMenuOpen ? Qt.NoFocus : Qt.ClickFocus
                action: () => root.menuRequested(visualFocus)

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
