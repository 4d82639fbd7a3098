import QtQuick
import QtQuick.Window

import Orvo.Gallery
import Orvo.Ui

Window {
    visible: true
    width: 1280
    height: 720
    title: "Orvo"
    // A menu that closes gives the keyboard back.
    onActiveFocusItemChanged: {
        if (activeFocusItem === contentItem)
            page.forceActiveFocus(Qt.PopupFocusReason);
    }

    TapOutsideToUnfocus {
        id: page

        anchors.fill: parent
        focus: true

        DesignSystemPage {
            anchors.fill: parent
        }
    }
}
