import QtQuick

import Orvo.Ui

// Holds the place of a dialog that is still to come.
Rectangle {
    id: root

    required property string name

    implicitWidth: 438
    implicitHeight: 160
    radius: AppTheme.dialogFrame.cornerRadius
    color: AppTheme.white

    AppText {
        anchors.centerIn: parent
        text: root.name
        style: AppTextStyles.bold18
    }
}
