pragma ComponentBehavior: Bound

import QtQuick

// Draws the grids of the design over a view, to check its layout.
ContentBox {
    id: root

    property bool columnsShown: false
    property bool rowsShown: false
    property bool baselineShown: false

    readonly property color lineColor: "#1aff0000"

    data: Item {
        anchors.fill: parent
        z: 1

        Repeater {
            model: root.columnsShown ? 12 : 0

            Rectangle {
                required property int index
                readonly property real margin: 32
                readonly property real gutter: 16

                x: margin + index * (width + gutter)
                width: (root.width - 2 * margin - 11 * gutter) / 12
                height: root.height
                color: root.lineColor
            }
        }

        Repeater {
            model: root.rowsShown ? Math.ceil(root.height / 16) : 0

            Rectangle {
                required property int index

                y: index * 16
                width: root.width
                height: 8
                color: root.lineColor
            }
        }

        Repeater {
            model: root.baselineShown ? Math.floor(root.height / 32) : 0

            Rectangle {
                required property int index

                y: (index + 1) * 32 - 1
                width: root.width
                height: 1
                color: root.lineColor
            }
        }
    }
}
