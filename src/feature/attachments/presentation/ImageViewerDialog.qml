import QtQuick

import Orvo.Attachments
import Orvo.Ui

// The large view of a picture. A click beside the picture closes it.
FocusScope {
    id: root

    required property peek peek

    implicitWidth: Window.width
    implicitHeight: Window.height
    Accessible.role: Accessible.Dialog
    Accessible.name: peek.fileName

    Rectangle {
        anchors.fill: parent
        color: AppTheme.overlayIconButton.backgroundColor
    }

    MouseArea {
        property point pressedAt

        anchors.fill: parent
        onPressed: mouse => pressedAt = Qt.point(mouse.x, mouse.y)
        onClicked: mouse => {
            const hasMoved = Math.abs(mouse.x - pressedAt.x) > 1 || Math.abs(mouse.y - pressedAt.y) > 1;
            if (!hasMoved && !picture.isOnPicture(pressedAt))
                AppNavigator.closeRequested(root);
        }
    }

    ViewedPicture {
        id: picture

        anchors.fill: parent
        peek: root.peek
        margin: 24
    }

    CircleIconButton {
        anchors.top: parent.top
        anchors.right: parent.right
        anchors.margins: 24
        focus: true
        style: AppTheme.overlayIconButton.buttonStyle
        icon: IconAssets.close_medium
        text: qsTr("Close")
        action: () => AppNavigator.closeRequested(root)
    }
}
