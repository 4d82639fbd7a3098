import QtQuick

import Orvo.Ui

// A green bar that opens a call.
KitTapArea {
    id: root

    property bool loading: false

    implicitHeight: 34
    enabled: action !== null && !loading
    focusPolicy: Qt.TabFocus // a click leaves the focus in the text field

    contentItem: Item {
        Row {
            anchors.centerIn: parent
            spacing: 10

            AppText {
                text: root.text
                style: AppTextStyles.regular14.withColor(AppTheme.white)
                Accessible.ignored: true
            }

            Item {
                anchors.verticalCenter: parent.verticalCenter
                width: open.width
                height: open.height

                AppText {
                    id: open

                    text: qsTr("Open")
                    style: AppTextStyles.bold14.withColor(AppTheme.white)
                    opacity: root.loading ? 0 : 1
                    Accessible.ignored: true

                    Behavior on opacity {
                        NumberAnimation {
                            duration: 150
                        }
                    }
                }

                KitLoader {
                    anchors.centerIn: parent
                    visible: open.opacity < 1
                    opacity: 1 - open.opacity
                    size: 16
                    tint: AppTheme.white
                }
            }
        }
    }

    background: Rectangle {
        radius: 8
        color: root.isTouched ? "#6dd8b2" : AppTheme.green

        FocusFrame {
            anchors.fill: parent
            visible: root.visualFocus
            radius: parent.radius
        }
    }
}
