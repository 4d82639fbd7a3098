import QtQuick
import QtQuick.Layouts

import Orvo.Ui

// A phone number in two fields: the calling code and the rest. The rest may repeat the calling code;
// the form removes it with withoutCallingCode().
RowLayout {
    id: root

    property string prefix
    property var prefixErrors: []
    property string number
    property var numberErrors: []
    property bool readOnly: false

    signal prefixEdited(string text)
    signal numberEdited(string text)
    signal submitted

    spacing: 8

    LabeledTextField {
        Layout.preferredWidth: text.length > 3 ? 82 : 80
        Layout.alignment: Qt.AlignTop
        label: qsTr("Prefix")
        hint: "+48"
        text: root.prefix
        errors: root.prefixErrors
        readOnly: root.readOnly
        inputFormatter: text => text ? "+" + text.replace(/[^0-9]/g, "").replace(/^00/, "").slice(0, 3) : ""
        inputMethodHints: Qt.ImhDialableCharactersOnly
        onEdited: text => root.prefixEdited(text)
        onSubmitted: root.submitted()
    }

    LabeledTextField {
        Layout.fillWidth: true
        Layout.alignment: Qt.AlignTop
        label: qsTr("Phone number")
        text: root.number
        errors: root.numberErrors
        readOnly: root.readOnly
        inputFormatter: text => text.replace(/[^0-9+]/g, "")
        inputMethodHints: Qt.ImhDialableCharactersOnly
        onEdited: text => root.numberEdited(text)
        onSubmitted: root.submitted()
    }
}
