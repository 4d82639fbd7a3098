pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Ui

// Shows the notices of a screen at the lower edge of its content.
ContentBox {
    id: root

    required property SnackbarController controller
    property InlineSnackbarCubit cubit: InlineSnackbarCubit {}
    readonly property var notices: [cubit.state.second, cubit.state.current]

    clip: true
    SnackbarScope.controller: controller

    data: [
        Connections {
            target: root.controller

            function onShow(message: snackbarMessage, persistent: bool) {
                announcement.say(message.text);
                if (persistent)
                    root.cubit.showInlineSnackbar(message);
                else
                    root.cubit.showSecondInlineSnackbar(message);
            }
            function onHide() {
                root.cubit.hideInlineSnackbar();
            }
        },
        Announcement {
            id: announcement
        },
        Column {
            anchors.bottom: parent.bottom
            anchors.bottomMargin: 12
            x: 56
            z: 1
            width: parent.width - 2 * x
            spacing: 8

            Repeater {
                model: root.notices.filter(message => message !== undefined)

                SnackbarView {
                    required property var modelData

                    anchors.horizontalCenter: parent?.horizontalCenter // null during destruction
                    width: Math.min(implicitWidth, parent.width)
                    message: modelData
                    isAnnounced: false // `announcement` has read it already
                }
            }
        }
    ]
}
