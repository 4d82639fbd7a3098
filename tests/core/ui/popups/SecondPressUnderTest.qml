import QtQuick
import QtQuick.Templates as T

import Orvo.Ui

// A row with a button that can't be pressed a second time.
Item {
    id: root

    property int rowClicks: 0
    property bool isDeleted: false

    width: 300
    height: 100

    SecondPressFilter {
        overlay: T.Overlay.overlay
    }

    KitTapArea {
        anchors.fill: parent
        text: "Row"
        action: () => ++root.rowClicks
    }

    KitTapArea {
        width: 100
        height: 100
        text: "Delete"
        action: root.isDeleted ? null : () => root.isDeleted = true
    }
}
