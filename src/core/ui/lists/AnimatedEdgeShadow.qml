import QtQuick

import Orvo.Ui

// A box whose shadow fades in while `active` is true.
ContentBox {
    id: root

    property bool active: false
    property shadowSpec shadow
    property color backgroundColor: AppTheme.white

    background: Item {
        BoxShadow {
            anchors.fill: parent
            shadow: root.shadow
            strength: root.active ? 1 : 0

            Behavior on strength {
                NumberAnimation {
                    duration: 250
                }
            }
        }

        Rectangle {
            anchors.fill: parent
            color: root.backgroundColor
        }
    }
}
