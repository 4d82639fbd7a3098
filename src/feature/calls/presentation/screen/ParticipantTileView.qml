import QtQuick

import Orvo.Calls
import Orvo.Ui

// Somebody in a call: their camera's picture or their avatar, their name, and whether they speak.
Rectangle {
    id: root

    required property participantTrack person
    property bool isPinned: false
    property bool isMirrored: person.isLocal
    property alias pinButton: pinButton

    readonly property bool isSmall: width < 130 || height < 100 // the name has the lower edge alone

    color: AppTheme.greyBackground
    Accessible.role: Accessible.Grouping
    Accessible.name: person.name

    HoverHandler {
        id: pointer
    }

    CallAvatar {
        anchors.centerIn: parent
        anchors.verticalCenterOffset: root.height < 100 ? -18 : 0 // above the name
        visible: !picture.hasPicture
        person: root.person
        size: Math.max(UserAvatarSize.medium, Math.min(AppTheme.callAvatar.size, root.height - 2 * 40))
        Accessible.ignored: true
    }

    CallPicture {
        id: picture

        anchors.fill: parent
        track: root.person.videoTrack
        isMirrored: root.isMirrored
    }

    Rectangle {
        anchors.left: parent.left
        anchors.bottom: parent.bottom
        anchors.margins: 8
        width: name.width + 12
        height: name.height + 4
        radius: 4
        color: "#ccffffff"

        AppText {
            id: name

            x: 6
            y: 2
            width: Math.min(Math.ceil(implicitWidth), root.width - 28 - (root.isSmall ? 0 : 40))
            text: root.person.name
            style: AppTextStyles.regular14
            maximumLineCount: 1
            elide: Text.ElideRight
            Accessible.ignored: true
        }
    }

    // Gives the picture round corners.
    Rectangle {
        anchors.fill: parent
        anchors.margins: -border.width
        radius: 8 + border.width
        color: "transparent"
        border.width: 4
        border.color: AppTheme.white
    }

    Rectangle {
        anchors.fill: parent
        visible: root.person.isSpeaking
        radius: 8
        color: "transparent"
        border.width: 4
        border.color: AppTheme.green
    }

    MutedMark {
        anchors.right: parent.right
        anchors.top: parent.top
        anchors.margins: 8
        visible: !root.person.isMicrophoneOn
        iconSize: root.isSmall ? 16 : 24
    }

    PinButton {
        id: pinButton

        tile: root.person
        isPinned: root.isPinned
        isTileHovered: pointer.hovered
        isSmall: root.isSmall
    }
}
