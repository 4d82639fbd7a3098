import QtQuick

import Orvo.Router
import Orvo.Ui

// Holds the place of a screen that is still to come.
Item {
    id: root

    required property string name
    required property bool isAlone // without the main navigation

    // The words of the links and menu entries that lead here.
    readonly property var titles: ({
        "schemeEditor": qsTr("Your Team")
    })

    AppText {
        id: label

        anchors.centerIn: parent
        text: root.titles[root.name] ?? qsTr("This page is still to come.")
        style: AppTextStyles.bold18
    }

    KitBackButton {
        anchors.top: label.bottom
        anchors.topMargin: 24
        anchors.horizontalCenter: parent.horizontalCenter
        visible: root.isAlone
        focus: visible
        action: () => AppRouter.go("/sign-in")
    }
}
