import QtQuick

import Orvo.Chat
import Orvo.Ui

// One message, with the day or the gap above it.
Item {
    id: root

    required property chatMessageItem item
    required property int index

    readonly property real indent: item.isOwn ? 0 : 56
    readonly property real widest: Math.max(width - 96, 0) * 0.75
    readonly property messageBubbleColors colors: item.isOwn ? AppTheme.sentBubbleColors : AppTheme.receivedBubbleColors
    readonly property messageBubbleTextStyles textStyles: item.isOwn ? AppTheme.sentBubbleTextStyles : AppTheme.receivedBubbleTextStyles
    readonly property string time: DateLabels.formatTimeOfDay(item.time)
    readonly property bool hasStatus: item.isSending || item.isSent || item.readers.length > 0

    // Whose picture was made last. It stays, for this row soon shows other messages.
    property string pictured: ""

    function takePicture(): void {
        if (item.showsAvatar)
            pictured = item.sender;
    }

    // The keyboard goes on to the next older message, to the next newer one, or to what is before
    // all messages.
    signal leftUpwards
    signal leftDownwards
    signal leftBackwards

    function takeKeyboard(): void {
        text.forceActiveFocus(Qt.TabFocusReason);
        text.cursorPosition = text.length; // only a cursor that moves finds its place in a new text
        text.cursorPosition = 0;
    }

    function besideEdge(part: Item): real {
        return item.isOwn ? width - part.width : indent;
    }

    Component.onCompleted: takePicture()
    onItemChanged: takePicture()

    implicitHeight: bubble.y + bubble.height + 3 + (hasStatus ? footer.height + 3 : 0)
    Accessible.role: Accessible.ListItem
    Accessible.name: item.text

    AppText {
        id: day

        visible: root.item.startsDay
        y: root.item.isOldest ? 32 : 16
        width: parent.width
        text: visible ? DateLabels.day(root.item.time, DateLabels.today) : ""
        style: AppTheme.messageMeta.strongStyle
        horizontalAlignment: Text.AlignHCenter
    }

    Row {
        id: header

        x: root.besideEdge(bubble)
        y: {
            if (root.item.startsDay)
                return 2 * day.y + day.height;
            return root.item.followsOwnKind ? 3 : 12;
        }
        height: root.item.showsHeader ? 22 : 0
        visible: root.item.showsHeader
        spacing: 8

        AppText {
            visible: text !== ""
            text: root.item.senderName
            style: AppTextStyles.regular12
        }

        AppText {
            text: root.time
            style: AppTheme.messageMeta.plainStyle
        }
    }

    Rectangle {
        id: bubble

        x: root.besideEdge(this)
        y: header.y + header.height
        width: text.width + 24
        height: text.height + 16
        radius: 8
        color: root.colors.background
        border.color: root.colors.border

        MessageText {
            id: text

            x: 12
            y: 8
            width: Math.min(Math.ceil(implicitWidth), root.widest - 24)
            message: root.item.text
            style: root.textStyles.bodyStyle
            color: root.colors.text
            activeFocusOnTab: false // the list is one stop of the keyboard

            Keys.onUpPressed: root.leftUpwards()
            Keys.onDownPressed: root.leftDownwards()
            Keys.onBacktabPressed: root.leftBackwards()
        }
    }

    Loader {
        active: root.pictured !== ""
        visible: root.item.showsAvatar
        y: bubble.y + bubble.height - UserAvatarSize.medium
        sourceComponent: UserAvatar {
            size: UserAvatarSize.medium
            interlocutorId: root.pictured // qmllint disable unqualified
        }
    }

    Loader {
        id: footer

        active: root.hasStatus
        x: root.item.isOwn ? root.width - width : bubble.x + Math.max(0, bubble.width - width)
        y: bubble.y + bubble.height + 6
        sourceComponent: Row {
            spacing: 8

            AppText {
                height: 20
                text: root.time // qmllint disable unqualified
                style: AppTheme.messageMeta.plainStyle
                verticalAlignment: Text.AlignVCenter
            }

            MessageStatusIcon {
                visible: root.item.isSending || root.item.isSent // qmllint disable unqualified
                isSending: root.item.isSending // qmllint disable unqualified
            }

            SeenByAvatars {
                visible: readers.length > 0
                readers: root.item.readers // qmllint disable unqualified
            }
        }
    }
}
