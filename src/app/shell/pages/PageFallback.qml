import QtQuick

import Orvo.Router
import Orvo.Ui

// For locations that name no page, or not all that the page needs.
Item {
    Column {
        anchors.centerIn: parent
        spacing: 24

        AppText {
            text: qsTr("This page can't be shown.")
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
