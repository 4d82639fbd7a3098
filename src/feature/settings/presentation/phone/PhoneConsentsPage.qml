import QtQuick
import QtQuick.Layouts

import Orvo.Settings
import Orvo.Ui

// The consents that the user has given, on a phone.
ScrolledPage {
    id: root

    property AccountSettingsCubit cubit: AccountSettingsCubit {}

    title: qsTr("Expressed Consents")

    LoadingView {
        progress: root.cubit.state.progress
        retry: () => root.cubit.loadAccountSettingsPage()
        Layout.fillWidth: true
        Layout.margins: 24
    }

    ExpressedConsents {
        visible: root.cubit.state.progress.isLoaded
        cubit: root.cubit
        Layout.fillWidth: true
    }
}
