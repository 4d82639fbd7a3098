import QtQuick
import QtQuick.Layouts

import Orvo.Ui

// A checkbox with its label; both can be clicked.
RowLayout {
    id: root

    required property string text
    property alias value: checkbox.value
    property alias action: checkbox.action

    spacing: 8

    SelectionCheckbox {
        id: checkbox

        Accessible.name: root.text
    }

    AppText {
        Layout.fillWidth: true
        style: AppTextStyles.regular14
        text: root.text
        Accessible.ignored: true

        TapHandler {
            enabled: checkbox.enabled
            onTapped: {
                checkbox.forceActiveFocus(Qt.MouseFocusReason);
                checkbox.click();
            }
        }
    }
}
