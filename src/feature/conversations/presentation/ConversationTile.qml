pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Conversations
import Orvo.Ui

// One row of the conversation list.
HoverableItem {
    id: root

    required property conversationRow item

    signal removalRequested

    readonly property string senderLabel: (item.sender === "" ? qsTr("Me") : item.sender) + ": "
    readonly property string time: timeLabel.text
    readonly property string callText: {
        if (!item.isCallAvailable)
            return qsTr("Video call in progress");
        return item.isGroup ? qsTr("Invite you to a video call") : item.title.split(" ")[0] + " " + qsTr("invites you to a video call");
    }

    action: () => AppNavigator.chatRequested(item.interlocutor)
    onRemovalRequested: AppNavigator.pushRequested("removeConversationDialog", {
        interlocutor: item.interlocutor
    })
    text: [item.title, item.isUnread ? qsTr("Unread") : "", time, item.hasCall ? callText : item.hasPreview ? senderLabel + item.text : ""].filter(part => part !== "").join(", ")

    contentItem: Item {
        ConversationTileLayout {
            anchors.verticalCenter: parent.verticalCenter
            width: parent.width
            spacing: 8
            actionButtonShown: root.isMarked
            actionName: qsTr("Remove conversation")
            actionHasKey: true
            action: () => root.removalRequested()

            leading: PresenceStatusIcon {
                size: 20
                status: root.item.status
            }
            title: AppText {
                id: title

                text: root.item.title
                wrapMode: AppTheme.isMobilePlatform ? Text.NoWrap : Text.Wrap // a phone's preview needs two lines
                maximumLineCount: 2
                style: root.item.isUnread ? AppTheme.listItems.titleStrongStyle : AppTheme.listItems.titleStyle
                elide: Text.ElideRight
                Accessible.ignored: true
            }
            titleTrailing: AppText {
                text: root.item.isGroup ? "(" + root.item.memberCount + ")" : ""
                style: AppTheme.listItems.titleStyle
                color: AppTheme.greyText
                Accessible.ignored: true
            }
            trailing: LiveDateLabel {
                id: timeLabel

                date: root.item.time
                muted: !root.item.isUnread
                Accessible.ignored: true
            }
            subtitle: Item {
                implicitHeight: preview.visible ? preview.implicitHeight : call.implicitHeight

                MessagePreviewText {
                    id: preview

                    // While the button narrows the text, it must not wrap to another line, which
                    // would push the title up.
                    property int restingLineCount: 2
                    Binding {
                        target: preview
                        property: "restingLineCount"
                        value: preview.lineCount
                        when: !root.isMarked
                        restoreMode: Binding.RestoreNone
                    }

                    width: parent.width
                    visible: root.item.hasPreview && !root.item.hasCall
                    // All rows have the same height.
                    maximumLineCount: title.lineCount > 1 ? 1 : root.isMarked ? restingLineCount : 2
                    label: root.senderLabel
                    message: root.item.text
                    style: root.item.isUnread ? AppTheme.listItems.detailSemiBoldStyle : AppTheme.listItems.detailStyle
                    color: root.item.isUnread ? AppTheme.textDark : AppTheme.greyText
                    Accessible.ignored: true
                }

                LazyView {
                    id: call

                    width: parent.width
                    active: root.item.hasCall
                    view: root.item.isInCall ? ownCall : othersCall
                }
            }
        }
    }

    Component {
        id: ownCall

        CallInProgressLine {
            item: root.item
            text: root.callText
        }
    }

    Component {
        id: othersCall

        CallStatusLabel {
            text: root.callText
        }
    }
}
