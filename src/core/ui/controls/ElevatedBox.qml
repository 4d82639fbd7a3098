import QtQuick

import Orvo.Ui

// A white box with rounded corners and a small shadow.
ContentBox {
    background: Item {
        BoxShadow {
            anchors.fill: parent
            radius: surface.radius
            shadow: AppTheme.smallShadow
        }

        Rectangle {
            id: surface

            anchors.fill: parent
            radius: 12
            color: AppTheme.white
        }
    }
}
