import QtQuick
import QtQuick.Templates as T

import Orvo.Organization
import Orvo.Ui

// The actions for a group. All groups of the board share one menu.
MenuPopup {
    id: root

    property schemeTile group

    signal addPersonRequested

    function toggleAt(button: Item, tile: schemeTile, byKeyboard: bool) {
        const isOpenHere = opened && parent === button;
        close();
        if (isOpenHere)
            return;
        group = tile;
        openAt(button, Qt.point(-24, button.height), byKeyboard);
    }

    function openDialog(name: string) {
        AppNavigator.pushRequested(name, {
            groupId: group.groupId
        });
    }

    text: qsTr("Manage groups")
    closePolicy: T.Popup.CloseOnEscape | T.Popup.CloseOnPressOutsideParent

    entries: [
        MenuTextEntry {
            text: qsTr("Add Subgroup")
            action: root.group.hasPeople ? null : () => root.openDialog("addGroupDialog")
        },
        MenuTextEntry {
            text: qsTr("Add User")
            action: root.group.hasGroups ? null : () => root.addPersonRequested()
        },
        MenuTextEntry {
            text: qsTr("Permissions")
            action: root.group.hasGroups ? null : () => root.openDialog("editGroupDialog")
        },
        MenuTextEntry {
            text: qsTr("Rename")
            action: () => root.openDialog("renameGroupDialog")
        },
        MenuSeparatorEntry {},
        MenuTextEntry {
            text: qsTr("Delete")
            icon: IconAssets.delete_in_round
            action: root.group.hasGroups || root.group.hasPeople ? null : () => root.openDialog("removeGroupFromOrganizationDialog")
        }
    ]
}
