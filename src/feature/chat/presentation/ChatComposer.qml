pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Chat
import Orvo.Ui

// Where texts are written and sent.
FocusScope {
    id: root

    required property var interlocutor
    property url callButton // another feature's view
    property SnackbarController notices: SnackbarController {}
    property bool isOpen: false
    readonly property bool canSend: field.editor.text.trim() !== ""
    readonly property bool isTransferring: files.state

    property ChatInputViewCubit cubit: ChatInputViewCubit {
        onTextReturned: text => root.putBefore(text)
        onSendingRefused: isByStrangerRule => AppNavigator.chatDialogRequested("interlocutorNotReceivingMessagesDialog", root.interlocutor, { isByStrangerRule })
    }

    property ChatFilesCubit files: ChatFilesCubit {
        onUploadFailed: root.notices.showError(qsTr("Failed to transfer file"))
        onDownloadFailed: root.notices.showError(qsTr("Failed to download file"))
        onFilesPasted: content => root.showPaste({ content })
        onPasteIncomplete: root.showPaste({
            message: qsTr("A folder or file with an unsupported extension was not added to the clipboard."),
            title: qsTr("Clipboard")
        })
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

    function putBefore(text: string) {
        if (field.editor.length === 0)
            field.editor.text = text; // an undo leaves it there
        else
            field.editor.insert(0, text);
        if (field.editor.cursorPosition === 0)
            field.editor.cursorPosition = text.length;
    }

    function follow() {
        cubit.setShown(visible);
        files.setShown(visible);
        if (visible)
            field.editor.focus = true; // which a press beside it had taken
        else
            field.editor.clear();
    }

    function send() {
        if (!canSend)
            return;
        cubit.sendComposedText(field.editor.text);
        field.editor.clear();
    }

    implicitHeight: field.implicitHeight + sendButton.height + 3 * 16
    Component.onCompleted: {
        cubit.setChatInputInterlocutor(interlocutor);
        files.setInterlocutor(interlocutor);
        isOpen = true;
        follow();
    }
    onVisibleChanged: {
        if (isOpen)
            follow();
    }

    ComposerField {
        id: field

        anchors.left: parent.left
        anchors.right: parent.right
        anchors.top: parent.top
        anchors.bottom: sendButton.top
        anchors.margins: 16
        focus: true
        hint: qsTr("Write a message...")
        pasteFiles: () => root.files.pasteFiles()
        onSubmitted: root.send()
        onEmojisRequested: emojiPanel.createObject(root).open()

        Connections {
            target: field.editor

            function onTextChanged() {
                root.cubit.updateDraftText(field.editor.text);
            }
        }
    }

    Component {
        id: emojiPanel

        EmojiPanel {
            parent: root
            x: root.width - 40 - width
            y: 24 - height
            editor: field.editor
            onClosed: {
                field.editor.forceActiveFocus();
                destroy();
            }
        }
    }

    Row {
        anchors.left: parent.left
        anchors.verticalCenter: sendButton.verticalCenter
        anchors.leftMargin: 16
        spacing: 16

        InterlocutorView {
            anchors.verticalCenter: parent.verticalCenter
            visible: width > 0
            interlocutor: root.interlocutor
            view: root.callButton
        }

        SecondaryButton {
            text: qsTr("Attach file")
            leadingIcon: IconAssets.file
            focusPolicy: Qt.TabFocus
            action: root.isTransferring ? null : () => root.files.attachFile()
        }
    }

    PrimaryButton {
        id: sendButton

        anchors.right: parent.right
        anchors.bottom: parent.bottom
        anchors.margins: 16
        text: qsTr("Send")
        leadingIcon: IconAssets.send_small
        focusPolicy: Qt.TabFocus // a click leaves the keyboard in the field
        action: root.canSend ? () => root.send() : null
    }
}
