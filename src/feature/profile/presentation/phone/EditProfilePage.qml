import QtQuick.Layouts

import Orvo.Profile
import Orvo.Ui

// The page on which the user edits their entry in the public directory, on a phone.
ScrolledPage {
    id: root

    property EditProfileCubit cubit: EditProfileCubit {}

    title: qsTr("Edit profile")

    EditProfileView {
        cubit: root.cubit
        Layout.fillWidth: true
    }

    ending: EditProfileAnswers {
        cubit: root.cubit
    }
}
