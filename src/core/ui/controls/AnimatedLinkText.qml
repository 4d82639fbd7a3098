pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Templates as T

import Orvo.Ui

// An underlined text. With an action it is a link, whose line is drawn anew under the pointer.
T.AbstractButton {
    id: root

    property textStyle style: AppTextStyles.regular14
    property var tapAction: null
    property real underlineGap: 0
    // Stands in front of the text and belongs to the link, such as an icon.
    property Component leading: null
    property real progress: 0 // of the line's way

    enabled: tapAction !== null
    hoverEnabled: enabled
    focusPolicy: Qt.StrongFocus
    spacing: 4
    implicitWidth: label.x + label.implicitWidth
    implicitHeight: implicitContentHeight

    onClicked: root.tapAction()
    onHoveredChanged: {
        pass.stop();
        progress = 0;
        if (hovered)
            pass.start();
    }
    Keys.onReturnPressed: root.click()
    Keys.onEnterPressed: root.click()

    Accessible.role: enabled ? Accessible.Link : Accessible.StaticText
    Accessible.name: text

    contentItem: Row {
        spacing: root.leading ? root.spacing : 0

        Loader {
            anchors.verticalCenter: parent.verticalCenter
            sourceComponent: root.leading
        }

        AppText {
            id: label

            width: Math.min(implicitWidth, root.availableWidth - x)
            style: root.style
            text: root.text
            maximumLineCount: 2
            elide: Text.ElideRight
            Accessible.ignored: true

            // The line goes away to the right, stays away for a moment and comes from the left.
            Rectangle {
                readonly property real start: Math.min(root.progress * 2.25, 1)
                readonly property real end: Math.max(root.progress * 2.25 - 1.25, 0)
                readonly property bool isLeaving: start < 1

                x: isLeaving ? start * label.width : 0
                y: label.height + root.underlineGap - height
                width: (isLeaving ? 1 - start : end) * label.width
                height: 1.5
                color: root.style.color
            }
        }
    }

    background: FocusFrame {
        visible: root.visualFocus
    }

    HoverHandler {
        cursorShape: Qt.PointingHandCursor
        enabled: root.enabled
    }

    NumberAnimation on progress {
        id: pass

        running: false
        to: 1
        duration: 350
        easing.type: Easing.BezierSpline
        easing.bezierCurve: [0.39, 0.575, 0.565, 1, 1, 1]
    }
}
