import QtQuick

import Orvo.Ui

// A white box with square corners and a small shadow.
ContentBox {
    padding: 12

    background: Item {
        BoxShadow {
            anchors.fill: parent
            shadow: AppTheme.smallShadow
        }

        Rectangle {
            anchors.fill: parent
            color: AppTheme.white
        }
    }
}
