import QtQuick

import Orvo.Ui

// Shows whether one of the user's messages is being sent or has been sent.
SvgIcon {
    id: root

    required property bool isSending

    size: 20
    icon: isSending ? IconAssets.msg_status_sending : IconAssets.msg_status_sent
    tint: AppTheme.disabledGrey

    Accessible.role: Accessible.Graphic
    Accessible.name: isSending ? qsTr("Sending") : qsTr("Sent")
}
