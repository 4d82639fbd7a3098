import QtQuick
import QtQuick.Layouts

import Orvo.Router
import Orvo.Shell

// The navigation of the organization's pages, for administrators.
RowLayout {
    id: root

    required property string path

    signal offerRequested

    spacing: 32

    Item {
        Layout.fillWidth: true
    }

    NavigationBarItem {
        text: qsTr("Your Package")
        selected: root.path.startsWith("/organization-info")
        action: () => AppRouter.go("/organization-info")
    }

    NavigationBarItem {
        text: qsTr("Your Team")
        selected: root.path === "/scheme-editor"
        action: () => AppRouter.go("/scheme-editor")
    }

    NavigationBarItem {
        text: qsTr("QV Offer")
        action: () => root.offerRequested()
        Layout.rightMargin: 32
    }
}
