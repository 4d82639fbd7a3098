import QtQuick

import Orvo.Ui

// Shows which control has the keyboard. Made visible by a control's `visualFocus`.
Rectangle {
    radius: 6
    color: "transparent"
    border.width: 2
    border.color: AppTheme.textDark
}
