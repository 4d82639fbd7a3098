import QtQuick

import Orvo.Ui

// A field whose text is hidden until the user asks to see it.
LabeledTextField {
    id: root

    property bool isHidden: true

    obscureText: isHidden
    inputMethodHints: Qt.ImhHiddenText | Qt.ImhSensitiveData | Qt.ImhNoPredictiveText | Qt.ImhNoAutoUppercase
    suffixIcon: isHidden ? IconAssets.eye_hide : IconAssets.eye_show
    suffixName: isHidden ? qsTr("Show password") : qsTr("Hide password")
    suffixAction: () => root.isHidden = !root.isHidden
}
