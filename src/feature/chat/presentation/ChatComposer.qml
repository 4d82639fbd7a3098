pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Chat
import Orvo.Ui

// The composer on desktops.
MessageComposer {
    id: root

    implicitHeight: field.implicitHeight + sendButton.height + 3 * 16

    field.anchors.left: root.left
    field.anchors.right: root.right
    field.anchors.top: root.top
    field.anchors.bottom: sendButton.top
    field.anchors.margins: 16
    field.pasteFiles: () => root.files.pasteFiles()
    field.onEmojisRequested: emojiPanel.createObject(root).open()

    Component {
        id: emojiPanel

        EmojiPanel {
            parent: root
            x: root.width - 40 - width
            y: 24 - height
            editor: root.field.editor
            onClosed: {
                root.field.editor.forceActiveFocus();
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
        text: root.sendLabel
        leadingIcon: IconAssets.send_small
        focusPolicy: Qt.TabFocus // a click leaves the focus in the field
        action: root.canSend ? () => root.send() : null
    }
}
