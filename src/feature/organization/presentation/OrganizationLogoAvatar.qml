import QtQuick

import Orvo.Ui

// The organization's logo, or a placeholder until it is loaded.
Rectangle {
    id: root

    property string address

    implicitWidth: 48
    implicitHeight: 48
    radius: 24
    color: AvatarColors.placeholder

    Accessible.role: Accessible.Graphic
    Accessible.name: qsTr("Organization logo")

    SvgIcon {
        anchors.centerIn: parent
        icon: IconAssets.company
        tint: AvatarColors.placeholderIcon
    }

    NetworkPicture {
        anchors.fill: parent
        isAvatar: true
        isCropped: false
        cornerRadius: width / 2
        address: root.address
        opacity: status === NetworkPicture.Ready ? 1 : 0

        Behavior on opacity {
            NumberAnimation {
                duration: 500
            }
        }
    }
}
