import QtQuick
import QtQuick.Layouts

import Orvo.Ui

// A checkbox for a consent, with its text beside it. Without an action the checkbox is disabled.
RowLayout {
    id: root

    // The checkbox's name for screen readers.
    required property string text
    property alias value: checkbox.value
    property alias isError: checkbox.isError
    property alias action: checkbox.action // gets the new value
    property int verticalAlignment: Qt.AlignVCenter
    default property alias label: labelBox.content

    readonly property bool hasErrors: isError
    readonly property alias editor: checkbox // the control that gets the focus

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
