import QtQuick
import QtQuick.Layouts

import Orvo.Ui

// A phone number in two fields: the calling code and the rest.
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

    // Removes the calling code that the first field already contains. A different calling code
    // keeps its plus sign, so that the number is refused.
    function localNumber(text: string): string {
        const entered = text.replace(/[^0-9+]/g, "").replace(/^00/, "+");
        const hasPrefix = prefix.length > 1 && entered.startsWith(prefix);
        const local = hasPrefix ? entered.slice(prefix.length) : entered;
        return (local.startsWith("+") ? "+" : "") + local.replace(/\+/g, "").slice(0, 15);
    }

    function updateNumber() {
        const local = localNumber(number);
        if (local !== number)
            numberEdited(local);
    }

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
        onSubmitted: {
            root.updateNumber();
            root.submitted();
        }
        onIsFocusedChanged: {
            if (!isFocused)
                root.updateNumber();
        }
    }

    LabeledTextField {
        Layout.fillWidth: true
        Layout.alignment: Qt.AlignTop
        label: qsTr("Phone number")
        text: root.number
        errors: root.numberErrors
        readOnly: root.readOnly
        inputFormatter: text => root.localNumber(text)
        inputMethodHints: Qt.ImhDialableCharactersOnly
        onEdited: text => root.numberEdited(text)
        onSubmitted: root.submitted()
    }
}
