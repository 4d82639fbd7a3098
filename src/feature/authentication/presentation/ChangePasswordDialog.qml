import QtQuick
import QtQuick.Layouts

import Orvo.Authentication
import Orvo.Ui

// The dialog in which the signed-in user changes the password.
ScrolledDialog {
    id: root

    property ChangePasswordCubit cubit: ChangePasswordCubit {}

    title: qsTr("Change password")
    maxHeight: Window.height - 48
    Component.onCompleted: form.firstField.focus = true // otherwise the scroll area would get the focus

    ChangePasswordForm {
        id: form

        cubit: root.cubit
        Layout.fillWidth: true
    }

    ChangePasswordAnswers {
        cubit: root.cubit
    }
}
