import QtQuick

import Orvo.Ui

// Tells the new administrator that the company is ready, and soon opens the conversations.
PageScaffold {
    mode: PageHeader.AlwaysShadow

    Item {
        AppText {
            anchors.centerIn: parent
            width: Math.min(implicitWidth, parent.width - 48)
            style: AppTextStyles.bold20
            text: qsTr("Congratulations! You can now use Orvo!")
            horizontalAlignment: Text.AlignHCenter
            wrapMode: Text.Wrap
            Accessible.role: Accessible.Heading
        }

        Timer {
            interval: 2000
            running: true
            onTriggered: AppNavigator.goRequested("/conversations", undefined)
        }
    }
}
