import QtQuick

import Orvo.Authentication
import Orvo.Ui

// The white card with what the current step asks for. A new step fades in while the card grows or
// shrinks to its size.
Rectangle {
    id: root

    required property SignInCubit cubit
    readonly property signInFormState state: cubit.state
    readonly property string stepView: {
        if (state.isVerifyingDevice)
            return "DeviceVerificationView.qml";
        return state.isMigratingAccount ? "AccountMigrationScreen.qml" : "SignInFormView.qml";
    }

    implicitHeight: step.implicitHeight + 64
    radius: 12
    border.width: 1
    border.color: AppTheme.greyBorder
    color: AppTheme.white
    clip: heightChange.running

    // A click beside the fields has taken it from them.
    function takeKeyboard() {
        step.nextItemInFocusChain().forceActiveFocus();
    }

    onStepViewChanged: {
        step.show();
        step.forceActiveFocus();
        fadeIn.restart();
    }
    Component.onCompleted: step.show()

    Behavior on implicitHeight {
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

        x: 32
        y: 32
        width: parent.width - 64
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
