import QtQuick
import QtQuick.Layouts

import Orvo.Profile
import Orvo.Ui

// What the signed-in user writes beside their status.
TitledDialog {
    id: root

    property ChangeDescriptionDialogCubit cubit: ChangeDescriptionDialogCubit {}

    function submit(text: string) {
        cubit.submitDescription(text);
        AppNavigator.closeRequested(root);
    }

    implicitWidth: 672
    title: qsTr("Set description")

    LabeledTextArea {
        label: qsTr("Your description")
        text: root.cubit.state
        maximumLength: 255
        focus: true
        onEdited: text => root.cubit.edit(text)
        Layout.fillWidth: true
    }

    RowLayout {
        spacing: 16

        SecondaryButton {
            text: qsTr("Clear")
            action: () => root.submit("")
            Layout.fillWidth: true
            Layout.preferredWidth: 1
        }

        PrimaryButton {
            text: qsTr("Save")
            action: () => root.submit(root.cubit.state)
            Layout.fillWidth: true
            Layout.preferredWidth: 1
        }
    }
}
