import QtQuick

import Orvo.Calls
import Orvo.Ui

// Switches the user's camera or microphone in a call.
TapTargetIconButton {
    id: root

    required property CallControlsCubit cubit
    required property bool isCamera

    readonly property bool isOn: isCamera ? cubit.state.cameraOn : cubit.state.microphoneOn

    text: isCamera ? qsTr("Camera") : qsTr("Microphone")
    icon: {
        if (isCamera)
            return isOn ? IconAssets.camera_enabled : IconAssets.camera_disabled;
        return isOn ? IconAssets.microphone_enabled : IconAssets.microphone_disabled;
    }
    action: () => isCamera ? cubit.toggleCamera() : cubit.toggleMicrophone()
    Accessible.role: Accessible.CheckBox
    Accessible.checkable: true
    Accessible.checked: isOn
    Accessible.onToggleAction: click()
}
