import QtQuick

import Orvo.Ui

// The white box of a sheet. Dragging its handle down closes it.
ContentBox {
    id: root

    property var closeAction: () => AppNavigator.leaveRequested(root)

    signal pulledUp

    horizontalPadding: 24
    topPadding: grip.height
    bottomPadding: 24

    Accessible.role: Accessible.Dialog

    transform: Translate {
        y: pull.active ? Math.max(0, pull.activeTranslation.y) : 0
    }

    background: Rectangle {
        radius: 24
        color: AppTheme.white

        Rectangle {
            anchors.bottom: parent.bottom
            width: parent.width
            height: parent.radius
            color: parent.color
        }
    }

    data: Item {
        id: grip

        width: parent.width
        height: 32

        Rectangle {
            anchors.centerIn: parent
            width: 40
            height: 4
            radius: 2
            color: AppTheme.borderGrey
        }

        DragHandler {
            id: pull

            target: null
            xAxis.enabled: false
            onActiveChanged: {
                if (active)
                    return;
                if (activeTranslation.y > 48)
                    root.closeAction();
                else if (activeTranslation.y < -48)
                    root.pulledUp();
            }
        }
    }
}
