import QtQuick
import QtQuick.Layouts

import Orvo.Settings
import Orvo.Ui

// What the user has agreed to, on a phone.
ScrolledPage {
    id: root

    property AccountSettingsCubit cubit: AccountSettingsCubit {}

    title: qsTr("Expressed Consents")

    ErrorView {
        visible: root.cubit.state.hasFailed
        loading: root.cubit.state.isLoading
        refresh: () => root.cubit.loadAccountSettingsPage()
        Layout.fillWidth: true
        Layout.margins: 24
    }

    ExpressedConsents {
        visible: root.cubit.state.isLoaded
        cubit: root.cubit
        Layout.fillWidth: true
    }
}
