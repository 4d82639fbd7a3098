import QtQuick

import Orvo.Ui

// A round avatar. Without a picture it shows the initial of `displayName`, and without a name the
// icon of a person.
Item {
    id: root

    property real size: UserAvatarSize.big
    property string displayName
    property string address
    // `version` and `pictureData` are undefined until they are known.
    property var version
    property var pictureData

    readonly property bool isAnonymous: version === undefined && AvatarNames.isNumber(displayName)
    readonly property bool hasPicture: !isAnonymous && address !== "" && version !== undefined && pictureData !== undefined

    implicitWidth: size
    implicitHeight: size
    Accessible.role: Accessible.Graphic
    Accessible.name: displayName
    Accessible.ignored: displayName === ""

    NetworkPicture {
        id: picture

        anchors.fill: parent
        visible: root.hasPicture
        isAvatar: true
        isCropped: false
        cornerRadius: width / 2
        address: root.hasPicture ? root.address : ""
        version: root.version ?? 0
    }

    Rectangle {
        readonly property bool isLoading: root.hasPicture && picture.status === NetworkPicture.Loading
        readonly property bool hasLetter: !isLoading && !root.isAnonymous && root.displayName !== ""

        anchors.fill: parent
        visible: !root.hasPicture || picture.status !== NetworkPicture.Ready
        radius: width / 2
        color: {
            if (isLoading)
                return AppTheme.greyBackground;
            return hasLetter ? AvatarNames.background(root.displayName) : AvatarColors.placeholder;
        }

        Text {
            anchors.centerIn: parent
            visible: parent.hasLetter
            text: AvatarNames.initial(root.displayName)
            textFormat: Text.PlainText
            color: AvatarNames.letter(root.displayName)
            font.family: AppTextStyles.bold16.font.family
            font.weight: Font.Bold
            font.pixelSize: Math.min(16, root.size / 2)
            Accessible.ignored: true
        }

        SvgIcon {
            anchors.centerIn: parent
            visible: !parent.hasLetter && !parent.isLoading
            size: root.size * 0.4
            icon: visible ? IconAssets.person : ""
            tint: AvatarColors.placeholderIcon
        }
    }
}
