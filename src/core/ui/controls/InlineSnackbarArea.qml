pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Ui

// Shows a screen's notices over the lower edge of its content.
ContentBox {
    id: root

    required property SnackbarController controller

    component Notice: Loader {
        property var message // undefined for none

        anchors.horizontalCenter: parent.horizontalCenter
        active: message !== undefined
        visible: active
        width: Math.min(implicitWidth, parent.width)

        sourceComponent: SnackbarView {
            message: parent.message // qmllint disable
        }
    }

    clip: true

    data: [
        InlineSnackbarCubit {
            id: cubit
        },
        Connections {
            target: root.controller

            function onShow(message: snackbarMessage, persistent: bool) {
                if (persistent)
                    cubit.showInlineSnackbar(message);
                else
                    cubit.showSecondInlineSnackbar(message);
            }
            function onHide() {
                cubit.hideInlineSnackbar();
            }
        },
        Column {
            anchors.bottom: parent.bottom
            anchors.bottomMargin: 12
            x: 56
            z: 1
            width: parent.width - 2 * x
            spacing: 8

            Notice {
                message: cubit.state.second
            }
            Notice {
                message: cubit.state.current
            }
        }
    ]
}
