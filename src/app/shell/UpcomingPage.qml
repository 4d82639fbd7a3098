import QtQuick

import Orvo.Ui

// Holds the place of a screen that is still to come.
Rectangle {
    id: root

    required property string name

    color: AppTheme.white

    AppText {
        anchors.centerIn: parent
        text: root.name
        style: AppTextStyles.bold18
    }
}
