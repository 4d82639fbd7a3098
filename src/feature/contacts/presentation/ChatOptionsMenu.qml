import QtQuick
import QtQuick.Layouts

import Orvo.Contacts
import Orvo.Ui

// The actions for the person or group conversation of a chat.
AppPopupMenu {
    id: root

    required property interlocutor interlocutor
    required property string title
    required property ContactRelationCubit relation

    readonly property contactRelationState contact: relation.state

    readonly property MenuTextEntry favourite: MenuTextEntry {
        text: root.contact.isFavourite ? qsTr("Remove from favorites") : qsTr("Add to favorites")
        icon: root.contact.isFavourite ? IconAssets.remove_from_favorite : IconAssets.add_to_favorite
        action: () => root.relation.setFavourite(!root.contact.isFavourite)
    }
    readonly property MenuTextEntry renaming: MenuTextEntry {
        text: qsTr("Rename")
        icon: IconAssets.edit
        action: () => AppNavigator.chatDialogRequested("renameConferenceDialog", root.interlocutor, {
            currentName: root.title
        })
    }
    readonly property MenuTextEntry profile: MenuTextEntry {
        text: qsTr("View full profile")
        icon: IconAssets.profile
        action: () => root.profileRequested()
    }
    readonly property MenuTextEntry addition: MenuTextEntry {
        text: AppTheme.isMobilePlatform ? qsTr("Add conversation to contacts") : qsTr("Add to Contacts")
        icon: IconAssets.add_small
        iconFill: AppTheme.green
        action: () => AppNavigator.chatDialogRequested("addConferenceContactDialog", root.interlocutor, undefined)
    }
    readonly property MenuTextEntry participants: MenuTextEntry {
        text: qsTr("Show Participants")
        icon: IconAssets.participants
        action: () => AppNavigator.chatDialogRequested("chatMembersDialog", root.interlocutor, undefined)
    }
    // Only on phones. On a desktop, the chat header and the profile have a button for this.
    readonly property MenuTextEntry befriending: MenuTextEntry {
        text: qsTr("Add to contacts")
        icon: IconAssets.add_small
        iconFill: AppTheme.green
        action: () => AppNavigator.chatDialogRequested("addUserContactProcessingDialog", root.interlocutor, undefined)
    }
    readonly property MenuTextEntry unfriending: MenuTextEntry {
        text: qsTr("Remove from contacts")
        icon: IconAssets.close_mini
        iconFill: AppTheme.red
        action: () => AppNavigator.pushWithValuesRequested("removeUserContactProcessingDialog", {
            id: root.interlocutor.id
        }, {
            name: root.title
        })
    }
    readonly property MenuSeparatorEntry line: MenuSeparatorEntry {}
    readonly property MenuTextEntry removal: MenuTextEntry {
        text: qsTr("Remove Conversation")
        icon: IconAssets.close_mini
        iconFill: AppTheme.red
        action: () => root.relation.removeFromContacts()
    }

    signal profileRequested

    text: AppTheme.isMobilePlatform && !interlocutor.isConference ? qsTr("Contact options") : qsTr("Conversation options")
    padding: AppTheme.isMobilePlatform ? 12 : 0
    alignment: AppPopupMenu.BottomRight
    offset: Qt.point(-width, 8)
    entries: {
        if (interlocutor.isConference)
            return contact.isInContacts ? [favourite, renaming, participants, line, removal] : [addition, line, participants];
        const own = contact.isInContacts ? [favourite, renaming, profile] : [profile];
        if (!AppTheme.isMobilePlatform)
            return own;
        return own.concat(contact.canBefriend ? [befriending] : contact.canUnfriend ? [unfriending] : []);
    }

    RowLayout {
        spacing: 8

        AppText {
            visible: !AppTheme.isMobilePlatform
            text: root.text
            style: AppTextStyles.regular14
            Accessible.ignored: true
        }

        SvgIcon {
            icon: IconAssets.more
        }
    }
}
