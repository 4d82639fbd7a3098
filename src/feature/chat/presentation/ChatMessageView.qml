import QtQuick

import Orvo.Chat
import Orvo.Ui

// One message, with the day or a gap above it.
Item {
    id: root

    required property chatMessageItem item
    required property int index
    required property interlocutor interlocutor
    required property url attachmentsView
    required property real bubbleWidth // max. fraction of the available width
    required property real margin // the space on each side of the message

    readonly property real indent: item.isOwn ? 0 : 56
    readonly property real maxBubbleWidth: {
        // On phones, received messages leave half as much space beside them.
        const space = width + 2 * margin - (AppTheme.isMobilePlatform && !item.isOwn ? 48 : 96);
        return Math.max(space * bubbleWidth - indent, 0);
    }
    readonly property messageBubbleColors colors: item.isOwn ? AppTheme.sentBubbleColors : AppTheme.receivedBubbleColors
    readonly property messageBubbleTextStyles textStyles: item.isOwn ? AppTheme.sentBubbleTextStyles : AppTheme.receivedBubbleTextStyles
    readonly property string time: DateLabels.formatTimeOfDay(item.time)
    // Read by screen readers before the text: the sender and the time.
    readonly property string heading: {
        const when = DateLabels.relativeDayAndTime(item.time, DateLabels.today, qsTr("en", "the code of this language"));
        return [item.isOwn ? qsTr("Me") : item.senderName, when].join(", ");
    }
    readonly property bool hasStatus: item.isSending || item.isSent || item.readers.length > 0

    readonly property bool hasFocus: text.activeFocus || attachments.activeFocus

    readonly property bool showsText: !(item.hasAttachments && attachments.item?.replacesText)

    readonly property real textY: bubble.y

    // The attachments' view below the text, or null. This binding must not read the view's height,
    // because the height depends on the bubble's width, which depends on this property.
    readonly property Item attached: item.hasAttachments && attachments.item?.isEmpty === false ? attachments.item : null
    readonly property real firstWidth: showsText ? bubble.width : attached?.firstWidth ?? 0
    readonly property real lastWidth: attached?.lastWidth ?? firstWidth
    readonly property real end: attached ? attachments.y + attachments.height : bubble.y + (showsText ? bubble.height : 0)

    // The sender whose avatar was created last. It is kept, because ListView reuses this row for
    // other messages.
    property string avatarSender: ""

    property string plainKey: "" // key of the last message that was shown without attachments

    function updateItem(): void {
        if (!item.hasAttachments)
            plainKey = item.key;
        if (item.showsAvatar)
            avatarSender = item.sender;
        if (item.hasAttachments && attachments.status === Loader.Null)
            attachments.show();
    }

    // Emitted to move the focus to the next older message, to the next newer message, or to the
    // control before the list.
    signal focusUpRequested
    signal focusDownRequested
    signal focusBackRequested

    // Emitted before more of a long text is shown.
    signal textGrowing

    function takeFocus(): void {
        if (!showsText) {
            attachments.item.takeFocus();
            return;
        }
        text.forceActiveFocus(Qt.TabFocusReason);
        text.cursorPosition = text.length; // Qt updates the cursor in a new text only when it moves
        text.cursorPosition = 0;
    }

    function alignedX(width: real): real {
        return item.isOwn ? root.width - width : indent;
    }

    Component.onCompleted: updateItem()
    onItemChanged: updateItem()

    implicitHeight: end + 3 + (hasStatus ? footer.height + 3 : 0)
    Accessible.role: Accessible.ListItem
    Accessible.name: heading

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

        x: root.alignedX(Math.max(width, root.firstWidth))
        y: {
            if (root.item.startsDay)
                return 2 * day.y + day.height;
            return root.item.hasSameSenderAsPrevious ? 3 : 12;
        }
        height: root.item.showsHeader ? 22 : 0
        visible: root.item.showsHeader
        spacing: 8
        // Screen readers read it only as the label of the text.
        Accessible.ignored: true
        Accessible.name: root.heading + ":"

        AppText {
            visible: root.item.showsSender
            text: root.item.senderName
            style: AppTheme.messageText.style
        }

        AppText {
            text: root.time
            style: AppTheme.messageMeta.plainStyle
        }
    }

    Rectangle {
        id: bubble

        readonly property bool isContinued: root.attached?.continuesText ?? false
        readonly property real insideHeight: root.attached?.insideHeight ?? 0 // of attachments inside the bubble, below the text

        x: root.alignedX(width)
        y: header.y + header.height
        width: Math.max(text.width + 24, Math.min(root.attached?.captionWidth ?? 0, root.maxBubbleWidth))
        height: text.height + 16 + insideHeight
        visible: root.showsText
        radius: 8
        color: root.colors.background
        border.color: isContinued ? AppTheme.sentBubbleColors.background : root.colors.border

        // Straight corners if the attachments continue the bubble.
        Rectangle {
            anchors.bottom: parent.bottom
            visible: bubble.isContinued
            width: parent.width
            height: parent.radius
            color: parent.border.color

            Rectangle {
                x: 1
                width: parent.width - 2
                height: parent.height
                color: bubble.color
            }
        }

        MessageText {
            id: text

            x: 12
            y: 8
            width: Math.min(Math.ceil(implicitWidth), maxWidth)
            maxWidth: root.maxBubbleWidth - 24
            message: root.item.text
            labelledBy: header
            style: root.textStyles.bodyStyle
            color: root.colors.text
            activeFocusOnTab: root.hasFocus // Tab stops only once in the list

            onGrowing: root.textGrowing()
            Keys.onUpPressed: root.focusUpRequested()
            Keys.onDownPressed: root.focusDownRequested()
            Keys.onBacktabPressed: root.focusBackRequested()
        }
    }

    // Like the avatar, the attachments' view is kept when ListView reuses this row.
    Loader {
        id: attachments

        function show(): void {
            setSource(root.attachmentsView, {
                message: Qt.binding(() => root.item),
                heading: Qt.binding(() => root.heading),
                isTextShown: Qt.binding(() => root.plainKey === root.item.key),
                interlocutor: root.interlocutor,
                bubble: bubble,
                widest: Qt.binding(() => root.maxBubbleWidth),
                isCurrent: Qt.binding(() => root.hasFocus)
            });
        }

        x: root.alignedX(width)
        y: bubble.y + (root.showsText ? bubble.height - bubble.insideHeight + (bubble.isContinued || bubble.insideHeight > 0 ? 0 : 3) : 0)
        visible: root.item.hasAttachments

        Keys.onUpPressed: root.focusUpRequested()
        Keys.onDownPressed: root.focusDownRequested()
        Keys.onBacktabPressed: event => {
            const previous = Window.activeFocusItem.nextItemInFocusChain(false);
            event.accepted = !root.showsText && !item.containsItem(previous);
            if (event.accepted)
                root.focusBackRequested();
        }
    }

    Loader {
        active: root.avatarSender !== ""
        visible: root.item.showsAvatar
        y: Math.max(bubble.y, root.end - UserAvatarSize.medium)
        sourceComponent: UserAvatar {
            size: UserAvatarSize.medium
            interlocutorId: root.avatarSender // qmllint disable unqualified
        }
    }

    Loader {
        id: footer

        active: root.hasStatus
        x: root.item.isOwn ? root.width - width : root.indent + Math.max(0, root.lastWidth - width)
        y: root.end + 6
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
