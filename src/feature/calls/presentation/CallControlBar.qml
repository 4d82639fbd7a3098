pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts
import QtQuick.Templates as T

import Orvo.Calls
import Orvo.Ui

// Buttons that switch and select the user's devices during a call.
RowLayout {
    id: root

    property bool fullPage: false // on the call screen, not below other pages
    property var zoomAction: null

    property CallControlsCubit cubit: CallControlsCubit {}

    spacing: 16

    TapTargetIconButton {
        id: more

        text: qsTr("Device settings")
        icon: IconAssets.more
        action: () => settings.visible ? settings.close() : settings.open()
        // If a press moved the focus here, the popup would close and the click would open it again.
        focusPolicy: settings.visible ? Qt.TabFocus : Qt.StrongFocus

        KitPopup {
            id: settings

            x: 0
            y: -height - 16
            margins: 8
            implicitWidth: 320
            implicitHeight: implicitContentHeight + 16
            padding: 8
            focus: true
            closePolicy: T.Popup.CloseOnEscape | T.Popup.CloseOnPressOutsideParent

            background: Item {
                BoxShadow {
                    anchors.fill: parent
                    radius: 12
                    shadow: AppTheme.smallShadow
                }
                Rectangle {
                    anchors.fill: parent
                    radius: 12
                    color: AppTheme.white
                }
            }

            contentItem: ColumnLayout {
                spacing: 0

                DeviceMenuSection {
                    title: qsTr("Camera")
                    kind: 0
                    cubit: root.cubit
                }
                FadingDivider {
                    Layout.fillWidth: true
                }
                DeviceMenuSection {
                    title: qsTr("Microphone")
                    kind: 1
                    cubit: root.cubit
                }
                FadingDivider {
                    Layout.fillWidth: true
                }
                DeviceMenuSection {
                    title: qsTr("Speaker")
                    kind: 2
                    cubit: root.cubit
                }
            }
        }
    }

    TapTargetIconButton {
        text: root.fullPage ? qsTr("Close call screen") : qsTr("Open call screen")
        icon: root.fullPage ? IconAssets.small_view : IconAssets.zoom
        action: root.zoomAction
    }

    DeviceSwitch {
        cubit: root.cubit
        isCamera: true
    }

    DeviceSwitch {
        cubit: root.cubit
        isCamera: false
    }

    ShareScreenButton {
        visible: root.fullPage
        cubit: root.cubit
    }

    TapTargetIconButton {
        text: qsTr("Participants")
        icon: IconAssets.participants
        action: () => AppNavigator.pushRequested("videoParticipantsDialog", undefined)
    }
}
