import QtQuick
import QtQuick.Layouts

import Orvo.Participants
import Orvo.Ui

// A row in the list of participants. On phones, a swipe removes the participant.
KitControl {
    id: root

    required property participantRow item
    property bool focusShown: false
    property alias dividerShown: divider.shown

    property bool isCurrent: activeFocus
    readonly property bool hasFocusFrame: focusShown && isCurrent
    readonly property string removalName: {
        switch (item.removal) {
        case ParticipantRemovalKind.UserAdminRemoveGroup:
            return qsTr("Close group");
        case ParticipantRemovalKind.UserSelfRemove:
            return qsTr("Leave group");
        default:
            return qsTr("Remove from group");
        }
    }

    signal removalRequested

    horizontalPadding: AppTheme.isMobilePlatform ? 24 : 12
    focusPolicy: Qt.ClickFocus // the arrow keys move between rows
    hoverEnabled: true

    Accessible.role: Accessible.ListItem
    Accessible.name: [item.name, item.isAdmin ? qsTr("(admin)") : "", item.profession].filter(part => part !== "").join(", ")

    Keys.onPressed: event => {
        const isOffered = hasFocusFrame && item.removal !== ParticipantRemovalKind.None;
        event.accepted = isOffered && [Qt.Key_Return, Qt.Key_Enter, Qt.Key_Delete].includes(event.key);
        if (event.accepted && !event.isAutoRepeat)
            removalRequested();
    }

    background: Item {
        Rectangle {
            anchors.fill: parent
            radius: 12
            color: AppTheme.greyBackground
            visible: root.hovered && !AppTheme.isMobilePlatform
        }

        FadingDivider {
            id: divider

            anchors.top: parent.bottom
            width: parent.width
            color: AppTheme.greyBackground
        }

        FocusFrame {
            anchors.fill: parent
            visible: root.hasFocusFrame
            radius: 12
            distance: 0
        }
    }

    contentItem: RowLayout {
        spacing: 16

        UserAvatar {
            interlocutorId: root.item.number
            displayName: root.item.name
            size: AppTheme.isMobilePlatform ? UserAvatarSize.medium : UserAvatarSize.big
        }

        RowLayout {
            spacing: 8
            Layout.fillWidth: true
            Layout.preferredWidth: 2

            AppText {
                text: root.item.name
                style: AppTextStyles.semiBold16
                maximumLineCount: 1
                elide: Text.ElideRight
                Layout.fillWidth: true
                Layout.maximumWidth: Math.ceil(implicitWidth)
            }

            UserStatusIcon {
                interlocutorId: root.item.number
            }

            AppText {
                visible: root.item.isAdmin
                text: qsTr("(admin)")
                style: AppTextStyles.regular16
            }

            Item {
                Layout.fillWidth: true
            }
        }

        AppText {
            visible: !AppTheme.isMobilePlatform
            text: root.item.profession
            style: AppTextStyles.regular14.withColor(AppTheme.darkGrey)
            wrapMode: Text.Wrap
            maximumLineCount: 4
            elide: Text.ElideRight
            Layout.fillWidth: true
            Layout.preferredWidth: 1
        }

        Item {
            visible: !AppTheme.isMobilePlatform
            implicitWidth: 24
            implicitHeight: 24

            TapTargetIconButton {
                visible: root.item.removal !== ParticipantRemovalKind.None
                opacity: root.hovered || root.hasFocusFrame ? 1 : 0
                icon: IconAssets.trash
                text: root.removalName
                tint: hovered ? AppTheme.red : AppTheme.greyText
                focusPolicy: Qt.NoFocus
                action: () => root.removalRequested()
            }
        }
    }
}
