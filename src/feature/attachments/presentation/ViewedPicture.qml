import QtQuick

import Orvo.Attachments
import Orvo.Ui

// A picture in the large view. Until it is loaded, the smaller version from the chat is visible.
Item {
    id: root

    required property peek peek
    property real margin: 0
    property real magnification: 1

    objectName: "viewedPicture"

    readonly property NetworkPicture picture: large.status === NetworkPicture.Ready ? large : small

    function isOnPicture(place: point): bool {
        const painted = picture.paintedRect;
        const x = place.x - picture.x - painted.x;
        const y = place.y - picture.y - painted.y;
        return x >= 0 && x < painted.width && y >= 0 && y < painted.height;
    }

    PageLoader {
        anchors.centerIn: parent
        visible: root.picture.status === NetworkPicture.Loading
    }

    // A light background, because most pictures with transparent parts are made for one.
    Rectangle {
        x: large.x + root.picture.paintedRect.x
        y: large.y + root.picture.paintedRect.y
        width: root.picture.paintedRect.width
        height: root.picture.paintedRect.height
        visible: root.picture.status === NetworkPicture.Ready
        color: AppTheme.sentBubbleColors.background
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
        anchors.margins: root.margin
        address: root.peek.previewUrl
        magnification: root.magnification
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
}
