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
    readonly property bool isCounted: item.isGroup || item.count > 0
    readonly property bool isOpen: !item.isGroup && item.interlocutor.id === cubit.state.openId

    function toggleTick() {
        if (item.canBeTicked)
            cubit.toggleContactNodeSelection(item.key, item.tick !== true);
    }

    text: item.isGroup ? name + " (" + item.count + ")" : name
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
    Accessible.description: item.isGroup && item.count > 0 ? (item.isExpanded ? qsTr("Expanded") : qsTr("Collapsed")) : item.profession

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

        ExpandableSection {
            id: choice

            expanded: root.cubit.state.isChoosing

            // A click on a disabled checkbox isn't one on the row.
            MouseArea {
                width: 24
                height: 24
            }

            LazyView {
                active: choice.visible
                view: SelectionCheckbox {
                    text: root.name
                    value: root.item.tick
                    focusPolicy: Qt.NoFocus
                    action: root.item.canBeTicked ? () => root.toggleTick() : null
                }
            }
        }

        LazyView {
            active: !root.item.isGroup && !root.item.interlocutor.isConference
            visible: active
            view: UserAvatar {
                interlocutorId: root.item.interlocutor.id
                size: UserAvatarSize.medium
            }
        }

        ConferenceAvatarIcon {
            visible: root.item.interlocutor.isConference
        }

        HoverHandler {
            id: pointer
        }

        MarqueeText {
            text: root.name
            running: pointer.hovered
            style: root.item.isGroup ? AppTextStyles.semiBold14 : AppTextStyles.regular14
            Layout.fillWidth: true
            Layout.maximumWidth: root.isCounted ? implicitWidth : Number.POSITIVE_INFINITY
        }

        AppText {
            visible: root.isCounted
            text: "(" + root.item.count + ")"
            style: AppTextStyles.regular14
            color: AppTheme.darkGrey
            Layout.fillWidth: true
        }

        LazyView {
            visible: active
            active: !root.item.isGroup && !root.item.interlocutor.isConference
            view: ContactStatus {
                interlocutorId: root.item.interlocutor.id
                profession: root.item.profession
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
