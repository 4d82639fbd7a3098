import QtQuick
import QtQuick.Window

import Orvo.Gallery
import Orvo.Ui

Window {
    visible: true
    width: 1280
    height: 720
    title: "Orvo"
    // Returns the focus to the page after a menu has closed.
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
