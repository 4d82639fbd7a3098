import QtQuick

import Orvo.Chat
import Orvo.Ui

// One message, with the day or the gap above it.
Item {
    id: root

    required property chatMessageItem item
    required property int index
    required property var interlocutor
    required property url attachmentsView
    required property real bubbleWidth // at most, of the room

    readonly property real indent: item.isOwn ? 0 : 56
    readonly property real widest: {
        // On phones those of others may fill half of the room that is left beside them.
        const room = width + 2 * x - (AppTheme.isMobilePlatform && !item.isOwn ? 48 : 96);
        return Math.max(room * bubbleWidth - indent, 0);
    }
    readonly property messageBubbleColors colors: item.isOwn ? AppTheme.sentBubbleColors : AppTheme.receivedBubbleColors
    readonly property messageBubbleTextStyles textStyles: item.isOwn ? AppTheme.sentBubbleTextStyles : AppTheme.receivedBubbleTextStyles
    readonly property string time: DateLabels.formatTimeOfDay(item.time)
    // Said before the text: who wrote it, and when.
    readonly property string heading: {
        const when = DateLabels.relativeDayAndTime(item.time, DateLabels.today, qsTr("en", "the code of this language"));
        return [item.isOwn ? qsTr("Me") : item.senderName, when].join(", ");
    }
    readonly property bool hasStatus: item.isSending || item.isSent || item.readers.length > 0

    readonly property bool hasKeyboard: text.activeFocus || attachments.activeFocus

    readonly property bool showsText: !(item.hasAttachments && attachments.item?.replacesText)

    readonly property real textY: bubble.y

    // What stands below the text, if anything.
    // It must not depend on their height, which depends on the bubble's width, and that on this.
    readonly property Item attached: item.hasAttachments && attachments.item?.isEmpty === false ? attachments.item : null
    readonly property real firstWidth: showsText ? bubble.width : attached?.firstWidth ?? 0
    readonly property real lastWidth: attached?.lastWidth ?? firstWidth
    readonly property real end: attached ? attachments.y + attachments.height : bubble.y + (showsText ? bubble.height : 0)

    // Whose picture was made last. It stays, for this row soon shows other messages.
    property string pictured: ""

    property string plainKey: "" // of the last message without attachments

    function takeItem(): void {
        if (!item.hasAttachments)
            plainKey = item.key;
        if (item.showsAvatar)
            pictured = item.sender;
        if (item.hasAttachments && attachments.status === Loader.Null)
            attachments.show();
    }

    // The keyboard goes on to the next older message, to the next newer one, or to what is before
    // all messages.
    signal leftUpwards
    signal leftDownwards
    signal leftBackwards

    // More of a long text was asked for.
    signal textGrowing

    function takeKeyboard(): void {
        if (!showsText) {
            attachments.item.takeKeyboard();
            return;
        }
        text.forceActiveFocus(Qt.TabFocusReason);
        text.cursorPosition = text.length; // only a cursor that moves finds its place in a new text
        text.cursorPosition = 0;
    }

    function besideEdge(width: real): real {
        return item.isOwn ? root.width - width : indent;
    }

    Component.onCompleted: takeItem()
    onItemChanged: takeItem()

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

        x: root.besideEdge(Math.max(width, root.firstWidth))
        y: {
            if (root.item.startsDay)
                return 2 * day.y + day.height;
            return root.item.followsOwnKind ? 3 : 12;
        }
        height: root.item.showsHeader ? 22 : 0
        visible: root.item.showsHeader
        spacing: 8

        AppText {
            visible: root.item.showsSender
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

        readonly property bool isContinued: root.attached?.continuesText ?? false
        readonly property real insideHeight: root.attached?.insideHeight ?? 0 // of what it holds below the text

        x: root.besideEdge(width)
        y: header.y + header.height
        width: Math.max(text.width + 24, Math.min(root.attached?.captionWidth ?? 0, root.widest))
        height: text.height + 16 + insideHeight
        visible: root.showsText
        radius: 8
        color: root.colors.background
        border.color: isContinued ? AppTheme.sentBubbleColors.background : root.colors.border

        // Straight corners where it goes on below.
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
            width: Math.min(Math.ceil(implicitWidth), maximumWidth)
            maximumWidth: root.widest - 24
            message: root.item.text
            heading: root.heading
            style: root.textStyles.bodyStyle
            color: root.colors.text
            activeFocusOnTab: root.hasKeyboard // the list is one stop of the keyboard

            onGrowing: root.textGrowing()
            Keys.onUpPressed: root.leftUpwards()
            Keys.onDownPressed: root.leftDownwards()
            Keys.onBacktabPressed: root.leftBackwards()
        }
    }

    // It stays, too.
    Loader {
        id: attachments

        function show(): void {
            setSource(root.attachmentsView, {
                message: Qt.binding(() => root.item),
                heading: Qt.binding(() => root.heading),
                isTextShown: Qt.binding(() => root.plainKey === root.item.key),
                interlocutor: root.interlocutor,
                bubble: bubble,
                widest: Qt.binding(() => root.widest),
                isCurrent: Qt.binding(() => root.hasKeyboard)
            });
        }

        x: root.besideEdge(width)
        y: bubble.y + (root.showsText ? bubble.height - bubble.insideHeight + (bubble.isContinued || bubble.insideHeight > 0 ? 0 : 3) : 0)
        visible: root.item.hasAttachments

        Keys.onUpPressed: root.leftUpwards()
        Keys.onDownPressed: root.leftDownwards()
        Keys.onBacktabPressed: event => {
            const previous = Window.activeFocusItem.nextItemInFocusChain(false);
            event.accepted = !root.showsText && !item.holds(previous);
            if (event.accepted)
                root.leftBackwards();
        }
    }

    Loader {
        active: root.pictured !== ""
        visible: root.item.showsAvatar
        y: Math.max(bubble.y, root.end - UserAvatarSize.medium)
        sourceComponent: UserAvatar {
            size: UserAvatarSize.medium
            interlocutorId: root.pictured // qmllint disable unqualified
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
