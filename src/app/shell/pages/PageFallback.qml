import QtQuick

import Orvo.Router
import Orvo.Ui

// Shown for unknown locations, and if a page lacks a required property.
Item {
    id: root

    property string text: qsTr("This page can't be shown.")

    Column {
        anchors.centerIn: parent
        spacing: 24

        AppText {
            text: root.text
            style: AppTextStyles.bold18
        }

        PrimaryButton {
            anchors.horizontalCenter: parent.horizontalCenter
            text: qsTr("Conversations")
            focus: true
            action: () => AppRouter.go("/conversations")
        }
    }
}
