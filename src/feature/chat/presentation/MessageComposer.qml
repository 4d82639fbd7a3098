import QtQuick

import Orvo.Chat
import Orvo.Ui

// Writes and sends texts. The composers for desktops and phones are based on it: they place the
// field and add buttons.
FocusScope {
    id: root

    required property interlocutor interlocutor
    // The URLs of buttons from other features.
    property url callButton
    property url attachButton // only on phones
    readonly property alias field: field
    property SnackbarController notices: SnackbarController {}
    property bool isOpen: false
    property bool isInFront: false // whether the user can read its notices
    readonly property string longBeginning: cubit.longText.beginning
    readonly property bool isTooLong: cubit.longText.isFile
    readonly property bool canSend: !(isTooLong && isTransferring) && (field.editor.text + field.editor.preeditText).trim() !== ""
    readonly property string sendLabel: isTooLong ? qsTr("Send as file") : qsTr("Send")
    readonly property bool isTransferring: files.state

    property ChatInputViewCubit cubit: ChatInputViewCubit {
        onTextReturned: text => root.prependText(text)
        onSendingRefused: isByStrangerRule => AppNavigator.chatDialogRequested("interlocutorNotReceivingMessagesDialog", root.interlocutor, { isByStrangerRule })
    }

    property ChatFilesCubit files: ChatFilesCubit {
        onUploadFailed: root.notices.showError(qsTr("Failed to transfer file"))
        onDownloadFailed: isFolderClosed => {
            if (isFolderClosed && AppTheme.isMobilePlatform) {
                AppNavigator.pushRequested("openAppSettingsDialog", {
                    description: qsTr("Orvo has not received access to files. To enable access, tap Settings and grant permissions.")
                });
            } else {
                root.notices.showError(qsTr("Failed to download file"));
            }
        }
        onFileSaved: {
            if (AppTheme.isMobilePlatform) // on desktops the file's own view shows this
                root.notices.showSuccess(qsTr("File has been saved"));
        }
        onFilesPasted: content => root.showPaste({ content })
        onPasteIncomplete: root.showPaste({
            message: qsTr("A folder or file with an unsupported extension was not added to the clipboard."),
            title: qsTr("Clipboard")
        })
    }

    onLongBeginningChanged: field.editor.text = longBeginning
    onIsTooLongChanged: {
        if (isTooLong)
            notices.showError(qsTr("This text is too long for a message. It can be sent as a file."));
    }
    onIsTransferringChanged: {
        if (isTransferring)
            notices.showProgress(qsTr("File transfer in progress..."));
        else
            notices.hide();
    }

    function showPaste(properties: var) {
        AppNavigator.chatDialogRequested("fileSendConfirmDialog", interlocutor, properties);
    }

    function prependText(text: string) {
        if (field.editor.length === 0)
            field.editor.text = text; // can't be undone, unlike an insertion
        else
            field.editor.insert(0, text);
        if (field.editor.cursorPosition === 0)
            field.editor.cursorPosition = text.length;
    }

    function updateShown() {
        cubit.setShown(visible);
        files.setShown(visible, isInFront);
        if (visible)
            takeFocus();
        else
            field.editor.clear();
    }

    // Gives the editor the focus within the page.
    function takeFocus() {
        if (!AppTheme.isMobilePlatform)
            field.focus = true;
        field.editor.focus = true;
    }

    function send() {
        if (!canSend)
            return;
        Qt.inputMethod.commit(); // includes text that the input method is still composing
        if (cubit.sendComposedText(field.writtenText()))
            field.editor.clear();
    }

    Component.onCompleted: {
        cubit.setChatInputInterlocutor(interlocutor);
        files.setInterlocutor(interlocutor);
        isOpen = true;
        updateShown();
    }
    onVisibleChanged: {
        if (isOpen)
            updateShown();
    }
    onIsInFrontChanged: {
        if (isOpen)
            files.setShown(visible, isInFront);
    }

    ComposerField {
        id: field

        focus: true
        hint: qsTr("Write a message...")
        isLong: root.longBeginning !== ""
        pasteLongText: (before, after, isByMiddleButton) => root.cubit.pasteLongText(before, after, isByMiddleButton)
        onCopyRequested: root.cubit.copyText()
        onRemovalRequested: root.cubit.removeText()
        onUndoRequested: root.cubit.undoPaste()
        onSubmitted: root.send()

        Connections {
            target: field.editor

            function onTextChanged() {
                root.cubit.updateDraftText(field.writtenText());
            }
        }
    }
}
