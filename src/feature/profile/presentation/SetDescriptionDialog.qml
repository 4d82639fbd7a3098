import QtQuick.Layouts

import Orvo.Profile
import Orvo.Ui

// What the signed-in user writes beside their status.
TitledDialog {
    id: root

    implicitWidth: 672
    title: qsTr("Set description")

    DescriptionForm {
        spacing: root.spacing
        saveText: qsTr("Save")
        Layout.fillWidth: true
    }
}
