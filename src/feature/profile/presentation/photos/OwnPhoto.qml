import QtQuick

import Orvo.Profile
import Orvo.Ui

// The signed-in user's picture, with a button to change it.
Item {
    id: root

    implicitWidth: 104
    implicitHeight: 104

    UserAvatar {
        anchors.fill: parent
        size: root.width
        interlocutorId: menu.cubit.userId
    }

    MouseArea {
        anchors.fill: parent
        cursorShape: Qt.PointingHandCursor
        onClicked: menu.click()
    }

    PhotoMenu {
        id: menu

        anchors.right: parent.right
        anchors.bottom: parent.bottom
        offset: Qt.point(-width, 8)
        background: null

        Rectangle {
            implicitWidth: 34
            implicitHeight: 34
            radius: 17
            color: menu.isTouched || menu.isOpen ? AppTheme.darkGrey : AppTheme.textDark
            border.width: 2
            border.color: AppTheme.white

            SvgIcon {
                anchors.centerIn: parent
                icon: IconAssets.photo_camera_filled
                size: 20
                tint: AppTheme.white
            }

            FocusFrame {
                anchors.fill: parent
                visible: menu.visualFocus
                radius: parent.radius
                distance: 2
            }
        }
    }
}
