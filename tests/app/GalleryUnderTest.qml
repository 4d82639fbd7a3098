import QtQuick

import Orvo.Gallery
import Orvo.Ui

// The catalogue of controls in a window.
TapOutsideToUnfocus {
    id: root

    property alias flickable: page.flickable

    Window.onActiveFocusItemChanged: {
        if (Window.activeFocusItem === Window.contentItem)
            root.forceActiveFocus(Qt.PopupFocusReason);
    }

    DesignSystemPage {
        id: page

        anchors.fill: parent
    }
}
