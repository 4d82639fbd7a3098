import QtQuick

// A field with an explanation outside its left edge, so that it stays in line with other fields.
ContentBox {
    id: root

    property alias text: hint.text

    data: InfoHint {
        id: hint

        anchors.right: parent.left
        anchors.rightMargin: 8
        y: 26 // the middle of the box, whatever stands below it
        direction: KitPopover.Left
        control: root.content
    }
}
