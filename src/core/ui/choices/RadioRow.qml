import QtQuick
import QtQuick.Layouts

import Orvo.Ui

// A radio button with a text.
RowLayout {
    id: root

    required property string label
    property alias value: radio.value
    property alias groupValue: radio.groupValue
    property alias action: radio.action
    property alias question: radio.question

    spacing: 16

    AppRadio {
        id: radio

        value: undefined
        Accessible.name: root.label
    }

    AppText {
        Layout.fillWidth: true
        Layout.maximumWidth: Math.ceil(implicitWidth)
        Layout.alignment: Qt.AlignLeft | Qt.AlignVCenter
        style: AppTextStyles.regular16
        text: root.label
        wrapMode: Text.Wrap
        Accessible.ignored: true
    }
}
