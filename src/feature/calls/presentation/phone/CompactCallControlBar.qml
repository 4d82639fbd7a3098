import QtQuick
import QtQuick.Layouts

import Orvo.Calls
import Orvo.Ui

// The controls of a call on phones: a button that hangs up, and the user's devices.
ContentBox {
    id: root

    property CallControlsCubit cubit: CallControlsCubit {
        onCameraAccessDenied: root.showAccessDenied(qsTr("Orvo has not received access to the camera. To enable access, tap Settings and turn on Camera."))
        onMicrophoneAccessDenied: root.showAccessDenied(qsTr("Orvo has not received access to the microphone. To enable access, tap Settings and turn on Microphone."))
    }
    property OngoingCallBannerCubit call: OngoingCallBannerCubit {}

    function showAccessDenied(description: string) {
        AppNavigator.pushRequested("openAppSettingsDialog", { description });
    }

    horizontalPadding: 12
    verticalPadding: 8

    background: Rectangle {
        radius: height / 2
        color: AppTheme.greyBackground
    }

    RowLayout {
        // Distributes the buttons over the width.
        component Gap: Item {
            Layout.fillWidth: true
        }

        spacing: 0

        CallToggleButton {
            text: qsTr("Hang up")
            isStart: false
            action: () => root.call.leaveMeeting()
        }
        Gap {}
        DeviceSwitch {
            cubit: root.cubit
            isCamera: true
        }
        Gap {}
        DeviceSwitch {
            cubit: root.cubit
            isCamera: false
        }
        Gap {}
        TapTargetIconButton {
            text: qsTr("Participants")
            icon: IconAssets.participants
            action: () => AppNavigator.pushRequested("videoParticipantsDialog", undefined)
        }
        Gap {}
        TapTargetIconButton {
            text: qsTr("Device settings")
            icon: IconAssets.more
            action: () => settings.open()

            CallSettingsPanel {
                id: settings

                cubit: root.cubit
            }
        }
    }
}
