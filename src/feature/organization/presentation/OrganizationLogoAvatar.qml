import QtQuick

import Orvo.Ui

// The organization's logo, or its placeholder while there is none to be seen.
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

    RoundPicture {
        anchors.fill: parent
        address: root.address
        opacity: status === RoundPicture.Ready ? 1 : 0

        Behavior on opacity {
            NumberAnimation {
                duration: 500
            }
        }
    }
}
