import QtQuick

import Orvo.Attachments
import Orvo.Ui

// One picture, large. A click beside it closes it.
FocusScope {
    id: root

    required property peek peek

    // What the chat has shows until the large picture is there.
    readonly property NetworkPicture picture: large.status === NetworkPicture.Ready ? large : small

    function isOnPicture(place: point): bool {
        const painted = picture.paintedRect;
        const x = place.x - picture.x - painted.x;
        const y = place.y - picture.y - painted.y;
        return x >= 0 && x < painted.width && y >= 0 && y < painted.height;
    }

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
            if (!hasMoved && !root.isOnPicture(pressedAt))
                AppNavigator.closeRequested(root);
        }
    }

    PageLoader {
        anchors.centerIn: parent
        visible: root.picture.status === NetworkPicture.Loading
    }

    NetworkPicture {
        id: small

        anchors.fill: large
        visible: root.picture === this
        address: root.peek.imageUrl
        isCropped: false
    }

    NetworkPicture {
        id: large

        anchors.fill: parent
        anchors.margins: 24
        address: root.peek.previewUrl
        isCropped: false
        Accessible.role: Accessible.Graphic
        Accessible.name: root.peek.fileName
    }

    ErrorView {
        anchors.centerIn: parent
        visible: root.picture.status === NetworkPicture.Failed
        refresh: () => {
            small.reload();
            large.reload();
        }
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
