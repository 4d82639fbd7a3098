import QtQuick
import QtQuick.Layouts

import Orvo.Ui

// A switch with its label.
RowLayout {
    id: root

    required property string text
    property alias on: toggle.on
    property alias action: toggle.action
    property alias explanation: toggle.explanation

    spacing: 16

    ToggleSwitch {
        id: toggle

        text: root.text
    }

    AppText {
        style: AppTextStyles.regular14
        text: root.text
        Accessible.ignored: true
    }
}
