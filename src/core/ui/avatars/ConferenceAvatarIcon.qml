import QtQuick

import Orvo.Ui

SvgIcon {
    width: 32
    height: 32
    icon: IconAssets.conference_avatar
    Accessible.role: Accessible.Graphic
    Accessible.name: qsTr("Group conversation")
}
