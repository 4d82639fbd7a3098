import QtQuick.Layouts

import Orvo.Profile
import Orvo.Ui

// The dialog in which the signed-in user edits the description.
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
