import QtQuick
import QtQuick.Layouts

import Orvo.Authentication
import Orvo.Ui

// The signed-in user chooses another password.
ScrolledDialog {
    id: root

    property ChangePasswordCubit cubit: ChangePasswordCubit {}

    title: qsTr("Change password")
    maximumHeight: Window.height - 48
    Component.onCompleted: form.firstField.focus = true // not the area that scrolls

    ChangePasswordForm {
        id: form

        cubit: root.cubit
        Layout.fillWidth: true
    }

    ChangePasswordAnswers {
        cubit: root.cubit
    }
}
