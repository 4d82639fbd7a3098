import Orvo.Calls
import Orvo.Ui

// Lets the user choose what the others in the call shall see. While they see something it is grey.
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
