import QtQuick.Layouts

import Orvo.Profile
import Orvo.Ui

// The form in which the user changes the own entry in the public directory.
ScrolledDialog {
    title: qsTr("Edit profile")

    EditProfileView {
        focus: true
        Layout.fillWidth: true
    }
}
