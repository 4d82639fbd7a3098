pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Organization
import Orvo.Ui

// The plus below a group's people, or the place of a new group after all others.
BoardTile {
    id: root

    readonly property bool isNewGroup: item.groupId === 0
    property bool isPersonAwaited: false

    signal personWanted

    control: isNewGroup ? newGroup : addPerson

    KitPopover {
        anchors.horizontalCenter: parent.horizontalCenter
        visible: !root.isNewGroup && root.isEditable
        waitDuration: 1000
        offset: 8
        popover: AppText {
            style: AppTextStyles.regular12
            text: addPerson.text
        }

        RoundAddButton {
            id: addPerson

            text: qsTr("Add another person")
            loading: root.isPersonAwaited
            normalColor: root.item.color
            hoverColor: root.item.hoverColor
            focusPolicy: Qt.ClickFocus // arrow keys lead to it
            action: () => root.personWanted()
            Accessible.description: root.item.groupPath
        }
    }

    SvgIcon {
        anchors.horizontalCenter: parent.horizontalCenter
        visible: !root.isNewGroup && !root.isEditable
        icon: IconAssets.white_plus
        tint: root.item.color
        size: 16
    }

    KitFlatButton {
        id: newGroup

        anchors.fill: parent
        visible: root.isNewGroup
        text: qsTr("New Group")
        horizontalPadding: 16
        radius: 12
        fillColor: hovered ? root.item.hoverColor : root.item.color
        contentColor: AppTheme.white
        focusPolicy: Qt.ClickFocus // arrow keys lead to it
        action: () => AppNavigator.pushRequested("addGroupDialog", {})

        contentItem: KitButtonLabel {
            text: newGroup.text
            style: AppTextStyles.semiBold16
            leadingIcon: IconAssets.white_plus
        }
    }
}
