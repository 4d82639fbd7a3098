import QtQuick

import Orvo.Ui

// A text field that hides its text until the user clicks the eye icon.
LabeledTextField {
    id: root

    property bool isHidden: true

    obscureText: isHidden
    inputMethodHints: Qt.ImhHiddenText | Qt.ImhSensitiveData | Qt.ImhNoPredictiveText | Qt.ImhNoAutoUppercase
    suffixIcon: isHidden ? IconAssets.eye_hide : IconAssets.eye_show
    suffixName: isHidden ? qsTr("Show password") : qsTr("Hide password")
    suffixAction: () => root.isHidden = !root.isHidden
}
