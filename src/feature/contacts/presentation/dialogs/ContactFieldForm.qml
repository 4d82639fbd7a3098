pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Contacts
import Orvo.Ui

// A form that changes the contact list. It has one text field and a button below it. Phone pages
// set `hasButton` to false and place their own button at the end.
ColumnLayout {
    id: root

    property string note
    required property string label
    required property string button
    required property string successText
    required property string errorText
    property string text // the initial text
    property alias maxLength: field.maxLength
    property alias inputFormatter: field.inputFormatter
    property alias inputMethodHints: field.inputMethodHints
    property var isComplete: text => text.trim() !== ""
    property bool hasButton: true

    property ContactDialogCubit cubit: ContactDialogCubit {}
    readonly property bool isDone: cubit.state.isDone
    readonly property bool canSubmit: !cubit.state.isBusy && !isDone && isComplete(field.editor.text)

    signal submitted(string text)
    signal done

    function submit() {
        if (canSubmit)
            submitted(field.editor.text);
    }

    spacing: 24
    onIsDoneChanged: done()

    UnsavedChanges {
        present: !root.isDone && field.editor.text !== root.text
    }

    AppText {
        visible: text !== ""
        style: AppTheme.dialogTexts.bodyStyle
        text: root.note
        wrapMode: Text.Wrap
        Layout.fillWidth: true
    }

    LabeledTextField {
        id: field

        focus: true
        label: root.label
        text: root.text
        readOnly: root.cubit.state.isBusy || root.isDone
        onEdited: root.cubit.resetStatus()
        onSubmitted: root.submit()
        Layout.fillWidth: true
    }

    ProcessStatusButton {
        status: root.cubit.state.status
        successText: root.successText
        errorText: root.errorText
        visible: isShown
        Layout.fillWidth: true
    }

    LazyView {
        active: root.hasButton && !root.isDone
        visible: active
        view: root.answer
        Layout.fillWidth: true
    }

    readonly property Component answer: Component {
        PrimaryButton {
            text: root.button
            loading: root.cubit.state.isBusy
            action: root.canSubmit || loading ? () => root.submit() : null
        }
    }
}
