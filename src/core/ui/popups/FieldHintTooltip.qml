import QtQuick

// A field with a hint icon to the left of it. The icon takes no space, so that the field stays
// aligned with other fields.
ContentBox {
    id: root

    property alias text: hint.text

    data: InfoHint {
        id: hint

        anchors.right: parent.left
        anchors.rightMargin: 8
        y: 26 // centred on the input box, also with an error text below it
        direction: KitPopover.Left
        control: root.content
    }
}
