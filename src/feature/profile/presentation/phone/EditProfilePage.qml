import QtQuick.Layouts

import Orvo.Profile
import Orvo.Ui

// The form in which the user changes the own entry in the public directory, on a phone.
ScrolledPage {
    title: qsTr("Edit profile")

    EditProfileView {
        Layout.fillWidth: true
    }
}
