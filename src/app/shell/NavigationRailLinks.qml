import QtQuick
import QtQuick.Layouts

import Orvo.Router
import Orvo.Shell

// Where an administrator can go from the organization's pages.
RowLayout {
    id: root

    required property string path

    spacing: 32

    Item {
        Layout.fillWidth: true
    }

    NavigationBarItem {
        text: qsTr("Your Package")
        selected: root.path.startsWith("/organization-info")
        onClicked: AppRouter.go("/organization-info")
    }

    NavigationBarItem {
        text: qsTr("Your Team")
        selected: root.path === "/scheme-editor"
        Layout.rightMargin: 32
        onClicked: AppRouter.go("/scheme-editor")
    }
}
