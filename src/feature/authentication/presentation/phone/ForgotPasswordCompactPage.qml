import QtQuick
import QtQuick.Layouts

import Orvo.Authentication
import Orvo.Ui

// Requests a temporary password for a user who forgot the password, on a phone.
ScrolledPage {
    id: root

    property PasswordResetCubit cubit: PasswordResetCubit {}

    title: ""
    mode: PageHeader.AlwaysShadow

    header: ColumnLayout {
        spacing: 0

        PublicPageHeader {
            id: greeting

            bottomPadding: 12
            Layout.fillWidth: true
        }

        // Uses goRequested(), because a page that was opened by an external link has no sign-in
        // page below it.
        SecondaryButton {
            visible: !greeting.isHidden
            small: true
            text: qsTr("Back to Login")
            leadingIcon: IconAssets.chevron_arrow_left_medium
            action: () => AppNavigator.goRequested("/sign-in", undefined)
            Layout.leftMargin: 24
            Layout.bottomMargin: 16
        }
    }

    PasswordResetForm {
        id: form

        cubit: root.cubit
        Layout.fillWidth: true
    }

    ending: LazyView {
        active: !root.cubit.state.isSent
        view: form.submitButton
    }
}
