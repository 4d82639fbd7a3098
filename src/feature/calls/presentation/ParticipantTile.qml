import QtQuick

import Orvo.Calls
import Orvo.Ui

// Somebody in a call: their camera's picture or their avatar.
Rectangle {
    id: root

    required property callTile person

    // Nobody is in their own contacts.
    readonly property string name: avatar.displayName === "" || AvatarNames.isNumber(avatar.displayName) ? person.name : avatar.displayName

    color: "#2b2735"
    border.width: person.isSpeaking ? 3 : 0
    border.color: AppTheme.green

    UserAvatar {
        id: avatar

        anchors.centerIn: parent
        visible: root.person.pictureTrack === ""
        interlocutorId: root.person.number
        size: UserAvatarSize.maxi
    }

    CallPicture {
        anchors.fill: parent
        anchors.margins: root.border.width
        visible: root.person.pictureTrack !== ""
        track: root.person.pictureTrack
    }

    Rectangle {
        anchors.left: parent.left
        anchors.bottom: parent.bottom
        anchors.margins: 8
        width: Math.min(label.implicitWidth, root.width - 16)
        height: label.implicitHeight
        radius: 8
        color: "#a0000000"

        Row {
            id: label

            padding: 6
            spacing: 6

            SvgIcon {
                visible: !root.person.isMicrophoneOn
                icon: IconAssets.microphone_disabled
                size: 18
                tint: AppTheme.white
            }

            AppText {
                text: root.name || root.person.number
                style: AppTextStyles.regular14.withColor(AppTheme.white)
                maximumLineCount: 1
                elide: Text.ElideRight
                width: Math.min(implicitWidth, root.width - 64)
            }
        }
    }
}
