import QtQuick
import QtQuick.Templates as T

import Orvo.Ui

// Holds a dialog in the middle of the window, over everything else there.
KitPopup {
    id: root

    // One that nobody asked for leaves the keyboard to who is writing, until a press on it or Tab.
    property bool isAsked: true

    anchors.centerIn: parent
    implicitWidth: contentWidth
    implicitHeight: contentHeight
    modal: true
    focus: isAsked

    T.Overlay.modal: Rectangle {
        color: AppTheme.scrim
    }

    background: DialogEntrance {
        enabled: !root.isAsked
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
