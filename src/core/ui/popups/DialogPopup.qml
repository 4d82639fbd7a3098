import QtQuick
import QtQuick.Templates as T

import Orvo.Ui

// Holds a dialog in the middle of the window, over everything else there.
KitPopup {
    id: root

    anchors.centerIn: parent
    implicitWidth: contentWidth
    implicitHeight: contentHeight
    modal: true
    focus: true

    T.Overlay.modal: Rectangle {
        color: AppTheme.scrim
    }

    enter: Transition {
        NumberAnimation {
            property: "opacity"
            from: 0
            to: 1
            duration: 150
        }
    }
}
