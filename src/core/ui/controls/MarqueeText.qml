import QtQuick

import Orvo.Ui

// A text in one line. If it is too long, it scrolls while `running` is true; otherwise it is
// elided.
Item {
    id: root

    property string text
    property textStyle style: AppTextStyles.regular14
    property bool running: true

    readonly property bool fits: label.implicitWidth <= width
    readonly property bool isMoving: running && !fits && visible
    // The distance between the starts of the two copies of the text.
    readonly property real distance: label.implicitWidth + 60

    implicitWidth: Math.ceil(label.implicitWidth) // layouts drop fractions
    implicitHeight: label.implicitHeight
    clip: isMoving

    AppText {
        id: label

        width: root.isMoving ? implicitWidth : root.width
        style: root.style
        text: root.text
        elide: root.isMoving ? Text.ElideNone : Text.ElideRight
        maximumLineCount: 1
    }

    AppText {
        x: label.x + root.distance
        visible: root.isMoving
        style: root.style
        text: root.isMoving ? root.text : ""
        Accessible.ignored: true
    }

    SequentialAnimation {
        running: root.isMoving
        loops: Animation.Infinite
        onStopped: label.x = 0

        PauseAnimation {
            duration: 250
        }
        NumberAnimation {
            target: label
            property: "x"
            from: 0
            to: -root.distance
            duration: root.distance / 0.03
        }
        PauseAnimation {
            duration: 250
        }
    }
}
