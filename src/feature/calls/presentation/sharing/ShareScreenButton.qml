import Orvo.Calls
import Orvo.Ui

// Lets the user choose a window or a screen to share. It is disabled while one is shared.
TapTargetIconButton {
    id: root

    required property CallControlsCubit cubit
    readonly property bool isUsed: cubit.state.screenShareOn

    text: qsTr("Share screen")
    icon: IconAssets.screen_sharing
    tint: isUsed ? AppTheme.disabledGrey : "transparent"
    action: isUsed ? null : () => {
        if (!root.cubit.chooseScreenShareSource())
            AppNavigator.pushRequested("screenShareSourceChoice", undefined);
    }
}
