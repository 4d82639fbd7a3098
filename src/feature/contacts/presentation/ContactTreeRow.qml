pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Contacts
import Orvo.Ui

// A group of the contact tree, or somebody in it.
KitTapArea {
    id: root

    required property contactRow item
    required property ContactsViewCubit cubit
    property bool focusShown: false

    readonly property string name: item.isConferences ? qsTr("Group Chats") : item.name
    readonly property bool isOpen: !item.isGroup && item.interlocutor.id === cubit.state.openId

    function toggleTick() {
        if (item.canBeTicked)
            cubit.toggleContactNodeSelection(item.key, item.tick !== true);
    }

    text: item.isGroup ? name + " (" + item.count + ")" : name
    height: 48
    leftPadding: 12 + 12 * item.depth
    rightPadding: 12
    focusPolicy: Qt.ClickFocus // arrow keys lead from one to the next
    action: () => {
        if (item.isGroup)
            cubit.toggleContactGroupExpanded(item.key);
        else
            AppNavigator.chatRequested(item.interlocutor);
    }

    Accessible.role: Accessible.TreeItem
    Accessible.description: item.isGroup && item.count > 0 ? (item.isExpanded ? qsTr("Expanded") : qsTr("Collapsed")) : ""

    Keys.onSpacePressed: event => {
        event.accepted = cubit.state.isChoosing;
        if (event.accepted)
            toggleTick();
    }

    background: Rectangle {
        radius: 12
        color: root.isOpen || root.hovered ? AppTheme.greyBackground : "transparent"

        FocusFrame {
            anchors.fill: parent
            visible: root.focusShown && root.activeFocus
            radius: 12
            distance: 0
        }
    }

    contentItem: RowLayout {
        spacing: 8

        LazyView {
            active: root.cubit.state.isChoosing
            visible: active
            view: SelectionCheckbox {
                text: root.name
                value: root.item.tick
                enabled: root.item.canBeTicked
                focusPolicy: Qt.NoFocus
                action: () => root.toggleTick()
            }
        }

        LazyView {
            active: !root.item.isGroup && !root.item.isConference
            visible: active
            view: UserAvatar {
                interlocutorId: root.item.interlocutor.id
                size: UserAvatarSize.medium
            }
        }

        ConferenceAvatarIcon {
            visible: root.item.isConference
        }

        HoverHandler {
            id: pointer
        }

        MarqueeText {
            text: root.name
            running: pointer.hovered
            style: root.item.isGroup ? AppTextStyles.semiBold14 : AppTextStyles.regular14
            Layout.fillWidth: !root.item.isGroup
            Layout.maximumWidth: root.item.isGroup ? implicitWidth : Number.POSITIVE_INFINITY
            Layout.preferredWidth: root.item.isGroup ? implicitWidth : 0
        }

        AppText {
            visible: root.item.isGroup
            text: "(" + root.item.count + ")"
            style: AppTextStyles.regular14
            color: AppTheme.darkGrey
            Layout.fillWidth: true
        }

        LazyView {
            visible: active
            active: !root.item.isGroup && !root.item.isConference
            view: UserStatusIcon {
                interlocutorId: root.item.interlocutor.id
                size: 18
            }
        }

        ExpandChevron {
            visible: root.item.isGroup && root.item.count > 0
            icon: IconAssets.chevron_down
            expanded: root.item.isExpanded
            duration: 200
        }
    }
}
