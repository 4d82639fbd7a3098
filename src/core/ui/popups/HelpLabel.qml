import QtQuick
import QtQuick.Layouts

// A field with an explanation in front of it.
RowLayout {
    id: root

    property alias text: hint.text
    default property alias field: fieldBox.content

    spacing: 8

    InfoHint {
        id: hint
    }

    ContentBox {
        id: fieldBox

        Layout.fillWidth: true
    }
}
