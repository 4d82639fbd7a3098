import QtQuick
import QtQuick.Layouts

import Orvo.Conversations
import Orvo.Ui

// The status of the user's current call, with a button to leave it.
RowLayout {
    id: root

    required property conversationRow item
    property alias text: label.text

    spacing: 8

    CallStatusLabel {
        id: label

        Layout.fillWidth: true
        Layout.maximumWidth: Math.ceil(implicitWidth)
    }

    CallToggleButton {
        text: qsTr("Leave the call")
        isStart: false
        iconSize: 20
        padding: 6
        action: () => AppNavigator.pushRequested("leaveCallDialog", {
            contactName: root.item.title,
            participantsCount: root.item.isGroup ? root.item.memberCount : 1,
            dialogDescription: root.item.isGroup ? qsTr("Are you sure you want to leave the group call") : qsTr("Are you sure you want to leave the call with the user")
        })
        Layout.preferredWidth: 32
        Layout.preferredHeight: 32
    }

    Item {
        Layout.fillWidth: true
    }
}
