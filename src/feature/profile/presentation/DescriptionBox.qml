import QtQuick

import Orvo.Ui

// The signed-in user's description, in one line.
Rectangle {
    id: root

    required property string description

    implicitWidth: 184
    implicitHeight: 40
    radius: 12
    color: "transparent"
    border.color: AppTheme.greyBorder

    AppText {
        anchors.centerIn: parent
        width: parent.width - 24
        style: AppTextStyles.regular14
        color: root.description === "" ? AppTheme.greyText : AppTheme.textDark
        text: (root.description || qsTr("Set description…")).replace(/\s+/g, " ")
        maximumLineCount: 1
        elide: Text.ElideRight
        Accessible.ignored: true
    }
}
