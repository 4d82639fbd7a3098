import QtQuick

import Orvo.Ui

// A switch that shows `on`. A click only passes the opposite value to the action. Without an action
// it is disabled.
KitTapArea {
    id: root

    property bool on: false

    function click() {
        if (enabled)
            action(!on);
    }

    implicitWidth: 48
    implicitHeight: 24
    Accessible.role: Accessible.CheckBox
    Accessible.checkable: true
    Accessible.checked: on
    Accessible.onToggleAction: click()

    background: FocusFrame {
        visible: root.visualFocus
        radius: root.height / 2
    }

    contentItem: Rectangle {
        radius: height / 2
        color: root.on ? AppTheme.brandYellow : AppTheme.darkGrey

        Behavior on color {
            ColorAnimation {
                duration: 150
            }
        }

        Rectangle {
            x: root.on ? parent.width - width - 3 : 3
            anchors.verticalCenter: parent.verticalCenter
            width: 20
            height: 20
            radius: 10
            color: AppTheme.white

            Behavior on x {
                NumberAnimation {
                    duration: 150
                    easing.type: Easing.InOutQuad
                }
            }
        }
    }
}
