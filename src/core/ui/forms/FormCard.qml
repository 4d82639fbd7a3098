import QtQuick

import Orvo.Ui

// The white card that a part of a form stands on.
ContentBox {
    id: root

    property real radius: 24
    property color borderColor: FormColors.cardBorder

    padding: 48

    background: Rectangle {
        radius: root.radius
        border.width: 1
        border.color: root.borderColor
        color: AppTheme.white
    }
}
