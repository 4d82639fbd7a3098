pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Chat
import Orvo.Ui

// The composer on phones. While the user writes, the buttons beside the field are hidden and the
// field takes their space.
MessageComposer {
    id: root

    readonly property bool isWriting: OnScreenKeyboard.isOpen || (field.isInUse && !field.isEmpty)
    readonly property real buttonMargin: 12 + (field.singleLineHeight - 48) / 2 // centres the buttons on the last line

    implicitHeight: field.implicitHeight + 8 + 12
    onVisibleChanged: {
        if (!visible)
            focus = false; // otherwise the on-screen keyboard would reopen with the chat
    }

    field.anchors.left: actions.right
    field.anchors.right: sendButton.left
    field.anchors.top: root.top
    field.anchors.bottom: root.bottom
    field.anchors.topMargin: 8
    field.anchors.bottomMargin: 12
    field.anchors.leftMargin: actions.width > 0 ? 8 : 0
    field.sendsByEnter: false
    field.onEmojisRequested: {
        root.focus = false;
        emojiSheet.createObject(root).open();
    }

    Component {
        id: emojiSheet

        EmojiSheet {
            editor: root.field.editor
            onClosed: {
                if (hasInserted)
                    root.field.editor.forceActiveFocus();
                destroy();
            }
        }
    }

    Row {
        id: actions

        x: 12
        anchors.bottom: parent.bottom
        anchors.bottomMargin: root.buttonMargin
        width: root.isWriting ? 0 : implicitWidth
        height: 48
        visible: !root.isWriting
        spacing: 8

        InterlocutorView {
            anchors.verticalCenter: parent.verticalCenter
            visible: width > 0
            interlocutor: root.interlocutor
            view: root.callButton
        }

        InterlocutorView {
            anchors.verticalCenter: parent.verticalCenter
            visible: width > 0
            enabled: !root.isTransferring
            interlocutor: root.interlocutor
            view: root.attachButton
        }
    }

    TapTargetIconButton {
        id: sendButton

        readonly property bool isOffered: OnScreenKeyboard.isOpen || !root.field.isEmpty

        anchors.right: parent.right
        anchors.bottom: parent.bottom
        anchors.bottomMargin: root.buttonMargin
        width: isOffered ? implicitWidth : 12
        visible: isOffered
        icon: IconAssets.send_big
        tint: root.field.isEmpty ? AppTheme.loadingFill : AppTheme.textDark
        text: root.sendLabel
        action: root.canSend ? () => root.send() : null
    }
}
