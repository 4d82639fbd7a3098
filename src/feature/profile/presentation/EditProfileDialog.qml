import QtQuick.Layouts

import Orvo.Profile
import Orvo.Ui

// The dialog in which the user edits their entry in the public directory.
ScrolledDialog {
    id: root

    property EditProfileCubit cubit: EditProfileCubit {}

    title: qsTr("Edit profile")

    EditProfileView {
        focus: true
        cubit: root.cubit
        Layout.fillWidth: true
    }

    EditProfileAnswers {
        cubit: root.cubit
    }
}
