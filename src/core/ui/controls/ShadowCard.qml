import QtQuick

import Orvo.Ui

// A white surface with square corners that stands out by a small shadow.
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
