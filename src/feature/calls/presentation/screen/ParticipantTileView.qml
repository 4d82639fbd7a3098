import QtQuick

import Orvo.Calls
import Orvo.Ui

// A participant's camera or avatar, with their name and a green border while they speak.
Rectangle {
    id: root

    required property participantTrack person
    property bool isPinned: false
    property bool isMirrored: person.isLocal
    property alias pinButton: pinButton

    readonly property bool isSmall: width < 130 || height < 100 // only the name fits at the lower edge
    readonly property bool isFlat: height < 60 // everything is in one line
    readonly property real besideName: isFlat ? 28 : (isSmall ? 0 : 40) // space for the items to the right of the name

    color: AppTheme.greyBackground
    Accessible.role: Accessible.Grouping
    Accessible.name: person.name

    HoverHandler {
        id: pointer
    }

    CallAvatar {
        id: avatar

        readonly property bool isAboveName: root.height < 100

        x: root.isFlat ? 36 : (root.width - width) / 2
        y: root.isFlat ? 8 : (root.height - height) / 2 - (isAboveName ? 16 : 0)
        visible: !picture.hasPicture
        person: root.person
        size: {
            if (root.isFlat)
                return 24;
            return isAboveName ? Math.min(UserAvatarSize.medium, root.height - 40) : Math.max(UserAvatarSize.medium, Math.min(AppTheme.callAvatar.size, root.height - 2 * 40));
        }
        Accessible.ignored: true
    }

    CallPicture {
        id: picture

        anchors.fill: parent
        track: root.person.videoTrack
        isMirrored: root.isMirrored
    }

    Rectangle {
        x: root.isFlat ? 64 : 8
        y: root.isFlat ? 8 : root.height - height - 8
        width: name.width + 12
        height: name.height + 4
        radius: 4
        color: "#ccffffff"

        AppText {
            id: name

            x: 6
            y: 2
            width: Math.min(Math.ceil(implicitWidth), root.width - parent.x - 20 - root.besideName)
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
