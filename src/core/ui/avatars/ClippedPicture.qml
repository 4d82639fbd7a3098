import QtQuick

import Orvo.Ui

// A round picture of somebody. Without one, the first letter of the name stands for it, and
// without a name a figure.
Item {
    id: root

    property real size: UserAvatarSize.big
    property string displayName
    property string address
    // Undefined as long as they are unknown.
    property var version
    property var pictureData

    readonly property bool isAnonymous: version === undefined && AvatarNames.isNumber(displayName)
    readonly property bool hasPicture: !isAnonymous && address !== "" && version !== undefined && pictureData !== undefined

    implicitWidth: size
    implicitHeight: size
    Accessible.role: Accessible.Graphic
    Accessible.name: displayName

    Loader {
        id: picture

        anchors.fill: parent
        active: root.hasPicture
        sourceComponent: RoundPicture {
            address: root.address
            version: root.version
        }
    }

    Rectangle {
        anchors.fill: parent
        visible: picture.item?.status === RoundPicture.Loading
        radius: width / 2
        color: AppTheme.greyBackground
    }

    Loader {
        anchors.fill: parent
        active: !root.hasPicture || picture.item?.status === RoundPicture.Failed
        sourceComponent: root.isAnonymous || root.displayName === "" ? figure : initial
    }

    Component {
        id: initial

        Rectangle {
            radius: width / 2
            color: AvatarNames.background(root.displayName)

            Text {
                anchors.centerIn: parent
                text: AvatarNames.initial(root.displayName)
                textFormat: Text.PlainText
                color: AvatarNames.letter(root.displayName)
                font.family: AppTextStyles.bold16.font.family
                font.weight: Font.Bold
                font.pixelSize: Math.min(16, root.size / 2)
                Accessible.ignored: true
            }
        }
    }

    Component {
        id: figure

        Rectangle {
            radius: width / 2
            color: AvatarColors.placeholder

            SvgIcon {
                anchors.centerIn: parent
                size: parent.width * 0.4
                icon: IconAssets.person
                tint: AvatarColors.placeholderIcon
            }
        }
    }
}
