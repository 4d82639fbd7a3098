import QtQuick

import Orvo.Ui

// The organization's logo, or its placeholder while there is none to be seen.
Rectangle {
    id: root

    property url source

    implicitWidth: 48
    implicitHeight: 48
    radius: 24
    color: AppTheme.pictureBackground

    Accessible.role: Accessible.Graphic
    Accessible.name: qsTr("Organization logo")

    SvgIcon {
        anchors.centerIn: parent
        icon: IconAssets.company
        tint: AppTheme.pictureForeground
    }

    Image {
        anchors.fill: parent
        source: root.source
        sourceSize: Qt.size(width, height)
        fillMode: Image.PreserveAspectCrop
        opacity: status === Image.Ready ? 1 : 0

        Behavior on opacity {
            NumberAnimation {
                duration: 500
            }
        }
    }
}
