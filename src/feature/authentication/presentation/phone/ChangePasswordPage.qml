import QtQuick
import QtQuick.Layouts

import Orvo.Authentication
import Orvo.Ui

// The page on which the signed-in user changes the password, on a phone.
ScrolledPage {
    id: root

    property ChangePasswordCubit cubit: ChangePasswordCubit {}

    title: qsTr("Change password")

    AppText {
        style: AppTextStyles.bold18
        text: qsTr("Password")
    }

    ChangePasswordForm {
        Layout.fillWidth: true
        cubit: root.cubit
    }

    ending: ChangePasswordAnswers {
        cubit: root.cubit
    }
}
