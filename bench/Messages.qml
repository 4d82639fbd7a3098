import QtQuick

import Orvo.Ui

Column {
    id: root

    property string message
    property int count: 0

    width: 700
    height: 700

    Repeater {
        model: root.count

        MessageText {
            width: root.width
            style: AppTextStyles.regular14
            message: root.message
        }
    }
}
