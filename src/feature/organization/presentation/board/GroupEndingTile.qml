pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Organization
import Orvo.Ui

// The button below a group's people that adds a person, or the button after the last group that
// adds a group.
BoardTile {
    id: root

    readonly property bool isNewGroup: item.groupId === 0
    property bool isAddingPerson: false

    signal addPersonRequested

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
            loading: root.isAddingPerson
            normalColor: root.item.color
            hoverColor: root.item.hoverColor
            focusPolicy: Qt.ClickFocus // reached with the arrow keys
            action: () => root.addPersonRequested()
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
        focusPolicy: Qt.ClickFocus // reached with the arrow keys
        action: () => AppNavigator.pushRequested("addGroupDialog", {})

        contentItem: KitButtonLabel {
            text: newGroup.text
            style: AppTextStyles.semiBold16
            leadingIcon: IconAssets.white_plus
        }
    }
}
