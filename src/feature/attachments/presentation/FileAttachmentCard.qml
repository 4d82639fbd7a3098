import QtQuick

import Orvo.Attachments
import Orvo.Ui

// Shows a file's name and type. If the file can't be downloaded, a click opens its link.
KitTapArea {
    id: root

    required property shownAttachment attachment
    required property string heading // read by screen readers before the name
    required property interlocutor interlocutor
    required property bool isOwn
    required property bool isReachable

    readonly property messageBubbleColors colors: isOwn ? AppTheme.sentBubbleColors : AppTheme.receivedBubbleColors
    readonly property messageBubbleTextStyles textStyles: isOwn ? AppTheme.sentBubbleTextStyles : AppTheme.receivedBubbleTextStyles

    action: attachment.peek.directDownloadLink === "" ? () => MessageTexts.openLink(attachment.peek.link) : null
    enabled: true // for its buttons, even without an action
    height: Math.max(iconBlock.height, texts.height) + 16
    focusPolicy: isReachable ? Qt.TabFocus : Qt.NoFocus
    Accessible.role: action ? Accessible.Link : Accessible.StaticText
    Accessible.name: heading + ": " + name.text

    background: Rectangle {
        radius: 8
        color: root.colors.background
        border.color: root.colors.border

        FocusFrame {
            anchors.fill: parent
            visible: root.visualFocus
            radius: parent.radius
            distance: 0
        }
    }

    Rectangle {
        id: iconBlock

        x: 8
        anchors.verticalCenter: parent.verticalCenter
        width: 48
        height: 48
        radius: 12
        color: root.textStyles.cardBackground

        SvgIcon {
            anchors.centerIn: parent
            icon: IconAssets.file_placeholder
            size: 32
        }
    }

    Column {
        id: texts

        anchors.left: iconBlock.right
        anchors.right: parent.right
        anchors.leftMargin: 12
        anchors.rightMargin: 8
        anchors.verticalCenter: parent.verticalCenter

        AppText {
            id: name

            width: parent.width
            text: root.attachment.peek.fileName.trim() === "" ? root.attachment.peek.link : root.attachment.peek.fileName
            style: root.textStyles.titleStyle
            maximumLineCount: 2
            wrapMode: Text.Wrap
            elide: Text.ElideRight
        }

        AppText {
            width: parent.width
            visible: text !== ""
            text: root.attachment.fileType
            style: root.textStyles.bodyStyle
            color: root.textStyles.secondaryColor
            elide: Text.ElideRight
        }
    }

    AttachmentActionsHost {
        anchors.fill: parent
        attachment: root.attachment.peek
        interlocutor: root.interlocutor
        isOwn: root.isOwn
    }
}
