import QtQuick

import Orvo.Ui

KeyboardList {
    id: root

    width: 200
    height: 200
    rowHeight: 50
    model: 10

    delegate: KitTapArea {
        required property int index

        width: root.width
        height: root.rowHeight
        text: "Row " + index
        action: () => {}
    }
}
