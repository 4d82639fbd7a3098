import QtQuick

import Orvo.Contacts
import Orvo.Ui

// The menu of a profile. Adds the person to the contacts or removes them.
AppPopupMenu {
    id: root

    required property userProfileState profile
    required property contactRelationState relation

    readonly property MenuTextEntry addition: MenuTextEntry {
        text: qsTr("Add to contacts")
        icon: IconAssets.add_small
        iconFill: AppTheme.green
        action: () => AppNavigator.pushWithValuesRequested("addUserContactProcessingDialog", {
            id: root.profile.id,
            type: 1
        }, undefined)
    }
    readonly property MenuTextEntry removal: MenuTextEntry {
        text: qsTr("Remove from contacts")
        icon: IconAssets.close_mini
        iconFill: AppTheme.red
        action: () => AppNavigator.pushWithValuesRequested("removeUserContactProcessingDialog", {
            id: root.profile.id
        }, {
            name: root.profile.fullName
        })
    }

    text: qsTr("Contact options")
    padding: 12
    entries: {
        if (relation.hasInvitation)
            return [];
        if (relation.canBefriend)
            return [addition];
        return relation.canUnfriend ? [removal] : [];
    }

    SvgIcon {
        icon: IconAssets.more
    }
}
