import QtQuick

import Orvo.Ui

SvgIcon {
    size: 32
    icon: IconAssets.conference_avatar
    Accessible.role: Accessible.Graphic
    Accessible.name: qsTr("Group conversation")
}
