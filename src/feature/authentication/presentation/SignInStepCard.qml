import QtQuick

import Orvo.Authentication
import Orvo.Ui

// The white card with the current step; on phones it has no frame. A new step fades in while the
// card changes its height.
Rectangle {
    id: root

    required property SignInCubit cubit
    readonly property signInFormState state: cubit.state
    readonly property string stepView: {
        if (state.isVerifyingDevice)
            return "DeviceVerificationView.qml";
        return state.isMigratingAccount ? "AccountMigrationScreen.qml" : "SignInFormView.qml";
    }

    readonly property real padding: AppTheme.isMobilePlatform ? 0 : 32

    implicitHeight: step.implicitHeight + 2 * padding
    radius: 12
    border.width: AppTheme.isMobilePlatform ? 0 : 1
    border.color: AppTheme.greyBorder
    color: AppTheme.white
    clip: heightChange.running

    // Moves the focus to the first field of the current step.
    function focusFirstField() {
        step.nextItemInFocusChain().forceActiveFocus();
    }

    onStepViewChanged: {
        if (step.status === Loader.Null)
            return; // the first step is shown without an animation
        fadeIn.restart();
        step.show();
        step.forceActiveFocus();
    }
    Component.onCompleted: step.show()

    Behavior on implicitHeight {
        enabled: fadeIn.running

        NumberAnimation {
            id: heightChange

            duration: 250
        }
    }

    Loader {
        id: step

        function show() {
            setSource(root.stepView, { cubit: root.cubit });
        }

        x: root.padding
        y: root.padding
        width: parent.width - 2 * root.padding
        focus: true

        NumberAnimation {
            id: fadeIn

            target: step
            property: "opacity"
            from: 0
            to: 1
            duration: 250
        }
    }
}
