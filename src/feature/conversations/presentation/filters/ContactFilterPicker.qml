pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Conversations
import Orvo.Ui

// A field that finds a contact while a name is typed. An edit drops the choice.
SearchField {
    id: root

    property ConversationFilterCubit cubit: ConversationFilterCubit {}
    property string contactName // of the chosen one

    signal contactChosen(var contact)
    signal contactDropped

    function search(typed: string) {
        text = typed;
        contactDropped();
        cubit.startContactFilterSearch(typed);
        list.isOpen = true;
    }

    hint: qsTr("Search contact")
    announcement: list.highlightedText
    onContactNameChanged: {
        if (contactName === "")
            return;
        text = contactName;
        cubit.startContactFilterSearch(contactName); // Down offers others of this name
    }
    onEdited: typed => search(typed)
    onCleared: search("")
    onSubmitted: {
        if (list.highlightedIndex >= 0)
            list.choose(list.highlightedIndex);
    }
    editor.onIsInUseChanged: {
        if (!editor.isInUse)
            list.isOpen = false;
    }

    Keys.onDownPressed: list.highlight(1)
    Keys.onUpPressed: list.highlight(-1)

    AutocompleteBox {
        id: list

        options: root.cubit.state.contacts
        textOf: contact => contact.name
        maxVisibleRows: 3
        name: root.hint
        onChosen: index => root.contactChosen(options[index].interlocutor)

        picture: Item {
            id: avatar

            required property var modelData

            implicitWidth: UserAvatarSize.medium
            implicitHeight: UserAvatarSize.medium

            UserStatusIcon {
                anchors.centerIn: parent
                interlocutorId: avatar.modelData.interlocutor.id
                isConference: avatar.modelData.interlocutor.isConference
                visible: !isConference
            }
            ConferenceAvatarIcon {
                anchors.centerIn: parent
                visible: avatar.modelData.interlocutor.isConference
                size: 24
            }
        }
    }
}
