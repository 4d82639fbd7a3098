import QtQuick
import QtQuick.Layouts

import Orvo.Ui

// A statement to agree to. Without an action its checkbox is disabled.
RowLayout {
    id: root

    // What screen readers say of the checkbox.
    required property string text
    property alias value: checkbox.value
    property alias isError: checkbox.isError
    property alias action: checkbox.action // gets the new value
    property int verticalAlignment: Qt.AlignVCenter
    default property alias label: labelBox.content

    readonly property bool hasErrors: isError
    readonly property alias editor: checkbox // what gets the keyboard

    spacing: 16

    SelectionCheckbox {
        id: checkbox

        Layout.alignment: root.verticalAlignment
        text: root.text
    }

    ContentBox {
        id: labelBox

        Layout.alignment: root.verticalAlignment
        Layout.fillWidth: true
    }
}
