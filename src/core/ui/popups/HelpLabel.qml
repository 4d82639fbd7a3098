import QtQuick
import QtQuick.Layouts

// A field with a hint icon before it.
RowLayout {
    id: root

    property alias text: hint.text
    property alias direction: hint.direction
    default property alias field: fieldBox.content

    spacing: 8

    InfoHint {
        id: hint

        control: fieldBox.content
    }

    ContentBox {
        id: fieldBox

        Layout.fillWidth: true
    }
}
