import QtQuick

import Orvo.Ui

// Holds the place of a screen that is still to come.
Item {
    id: root

    required property string name

    AppText {
        anchors.centerIn: parent
        text: root.name
        style: AppTextStyles.bold18
    }
}
