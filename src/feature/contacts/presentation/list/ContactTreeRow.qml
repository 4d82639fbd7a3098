pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Contacts
import Orvo.Ui

// A group or a contact in the contact tree.
KitTapArea {
    id: root

    required property contactRow item
    required property ContactsViewCubit cubit
    property bool focusShown: false
    property real choiceOpenness: 0 // 0: the checkboxes are hidden; 1: they are fully visible

    readonly property string name: item.isConferences ? qsTr("Group Chats") : item.name
    readonly property bool isCounted: item.isGroup || item.count > 0
    readonly property bool isFoldable: item.isGroup && item.count > 0
    readonly property bool isOpen: !item.isGroup && item.interlocutor.id === cubit.state.openId

    function toggleTick() {
        if (item.canBeTicked)
            cubit.toggleContactNodeSelection(item.place, item.tick !== true);
    }

    text: item.isGroup ? name + " (" + item.count + ")" : name
    isToggle: isFoldable
    hasShownFocus: activeFocus && focusShown
    leftPadding: 12 + 12 * item.depth
    rightPadding: 12
    focusPolicy: Qt.ClickFocus // the arrow keys move between rows
    action: () => {
        if (isFoldable)
            cubit.toggleContactGroupExpanded(item.place);
        else if (!item.isGroup)
            AppNavigator.chatRequested(item.interlocutor);
    }

    // Some screen readers don't announce the checked state of tree items.
    readonly property string choice: {
        if (!cubit.state.isChoosing || !item.canBeTicked)
            return "";
        if (item.tick === undefined)
            return qsTr("Partly selected");
        return item.tick ? qsTr("Selected") : qsTr("Not selected");
    }
    readonly property string folding: item.isExpanded ? qsTr("Expanded") : qsTr("Collapsed")
    readonly property string presence: {
        const shown = mark.item as ContactStatus;
        return shown ? PresenceLooks.names[shown.status] : "";
    }

    Accessible.role: Accessible.TreeItem
    Accessible.description: [choice, ...(item.isGroup ? [isFoldable ? folding : ""] : [presence, item.profession])].filter(part => part !== "").join(", ")

    Accessible.checkable: cubit.state.isChoosing && item.canBeTicked
    Accessible.checked: cubit.state.isChoosing && (item.tick ?? false)
    Accessible.checkStateMixed: cubit.state.isChoosing && item.tick === undefined
    Accessible.onToggleAction: toggleTick()

    Keys.onSpacePressed: event => {
        event.accepted = cubit.state.isChoosing;
        if (event.accepted)
            toggleTick();
    }

    background: Rectangle {
        radius: 12
        color: root.isOpen || root.isTouched ? AppTheme.greyBackground : "transparent"

        FocusFrame {
            anchors.fill: parent
            visible: root.hasShownFocus
            radius: 12
            distance: 0
        }
    }

    contentItem: RowLayout {
        spacing: 8

        LazyView {
            active: root.choiceOpenness > 0
            visible: active
            opacity: root.choiceOpenness
            Layout.preferredWidth: 24 * root.choiceOpenness
            view: Item {
                implicitHeight: 24

                // Keeps a click on a disabled checkbox from opening the row.
                MouseArea {
                    anchors.fill: parent
                    anchors.margins: -8
                }

                SelectionCheckbox {
                    text: root.name
                    value: root.item.tick
                    focusPolicy: Qt.NoFocus
                    action: root.item.canBeTicked ? () => root.toggleTick() : null
                    Accessible.ignored: true // announced by the row
                }
            }
        }

        LazyView {
            visible: view !== null
            view: {
                if (root.item.isGroup)
                    return null;
                return root.item.interlocutor.isConference ? conferencePicture : picture;
            }

            readonly property Component picture: UserAvatar {
                interlocutorId: root.item.interlocutor.id
                size: UserAvatarSize.medium
            }
            readonly property Component conferencePicture: ConferenceAvatarIcon {}
        }

        HoverHandler {
            id: pointer

            enabled: !AppTheme.isMobilePlatform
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
            Accessible.ignored: true
            Layout.fillWidth: true
        }

        LazyView {
            id: mark

            visible: view !== null
            view: {
                if (root.item.isGroup)
                    return root.isFoldable ? chevron : null;
                return root.item.interlocutor.isConference ? null : status;
            }

            readonly property Component status: ContactStatus {
                interlocutorId: root.item.interlocutor.id
                profession: root.item.profession
                Accessible.ignored: true // announced by the row
            }
            readonly property Component chevron: ExpandChevron {
                icon: IconAssets.chevron_down
                expanded: root.item.isExpanded
                duration: 200
            }
        }
    }
}
