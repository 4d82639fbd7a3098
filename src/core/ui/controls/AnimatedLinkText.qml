import QtQuick

import Orvo.Ui

// An underlined text. If it has an action, it is a link, and its underline is animated on hover.
KitTapArea {
    id: root

    property textStyle style: AppTextStyles.regular14
    property real underlineGap: 0
    // A part of the link before its text, such as an icon.
    property Component leading: null
    property real progress: 0 // of the underline's animation, from 0 to 1

    implicitWidth: label.x + label.implicitWidth

    Accessible.role: enabled ? Accessible.Link : Accessible.StaticText

    onIsTouchedChanged: {
        pass.stop();
        progress = 0;
        if (isTouched)
            pass.start();
    }

    contentItem: Row {
        spacing: root.leading ? 4 : 0

        LazyView {
            anchors.verticalCenter: parent.verticalCenter
            view: root.leading
        }

        AppText {
            id: label

            width: Math.min(implicitWidth, root.availableWidth - x)
            bottomPadding: root.underlineGap - style.halfLeading
            style: root.style
            text: root.text
            maximumLineCount: 2
            elide: Text.ElideRight
            Accessible.ignored: true

            // The underline disappears towards the right and then grows again from the left.
            Rectangle {
                readonly property real start: Math.min(root.progress * 2.25, 1)
                readonly property real end: Math.max(root.progress * 2.25 - 1.25, 0)
                readonly property bool isShrinking: start < 1

                x: isShrinking ? start * label.width : 0
                y: label.height - height
                width: (isShrinking ? 1 - start : end) * label.width
                height: 1.5
                antialiasing: true
                color: root.style.color
            }
        }
    }

    NumberAnimation {
        id: pass

        target: root
        property: "progress"
        to: 1
        duration: 350
        easing.type: Easing.BezierSpline
        easing.bezierCurve: [0.39, 0.575, 0.565, 1, 1, 1]
    }
}
