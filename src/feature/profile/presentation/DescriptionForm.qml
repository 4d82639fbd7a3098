import QtQuick
import QtQuick.Layouts

import Orvo.Profile
import Orvo.Ui

// The form in which the signed-in user edits the description that is shown next to the status.
ColumnLayout {
    id: root

    required property string saveText
    property alias lineCount: field.lineCount
    property alias unit: field.unit

    property ChangeDescriptionDialogCubit cubit: ChangeDescriptionDialogCubit {}

    property var textBefore // the text before the first edit; undefined until then

    function submit(text: string) {
        cubit.submitDescription(text);
        AppNavigator.closeRequested(root);
    }

    UnsavedChanges {
        present: root.textBefore !== undefined && root.textBefore !== root.cubit.state
    }

    LabeledTextArea {
        id: field

        label: qsTr("Your description")
        text: root.cubit.state
        maxLength: 255
        focus: true
        onEdited: text => {
            root.textBefore = root.textBefore ?? root.cubit.state;
            root.cubit.edit(text);
        }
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
            text: root.saveText
            action: () => root.submit(root.cubit.state)
            Layout.fillWidth: true
            Layout.preferredWidth: 1
        }
    }
}
