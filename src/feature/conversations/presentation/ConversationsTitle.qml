import QtQuick
import QtQuick.Layouts

import Orvo.Ui

RowLayout {
    spacing: 8

    SvgIcon {
        icon: IconAssets.conversation
        size: 24
    }

    AppText {
        text: qsTr("Conversations")
        style: AppTextStyles.bold18
        elide: Text.ElideRight
        Accessible.role: Accessible.Heading
        Layout.fillWidth: true
    }
}
