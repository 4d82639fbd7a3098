pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Conversations
import Orvo.Ui

// A field that suggests contacts while the user types a name. Any edit clears the chosen contact.
SearchField {
    id: root

    property ConversationFilterCubit cubit: ConversationFilterCubit {}
    property string contactName // of the chosen contact

    property bool isEntered: false // Enter was pressed before the search had finished

    signal contactChosen(var contact)
    signal contactSuggested(var contact) // the first match, while no contact is chosen
    signal contactCleared

    function search(typed: string) {
        text = typed;
        isEntered = false;
        contactCleared();
        cubit.startContactFilterSearch(typed);
        list.isOpen = true;
    }

    function enter() {
        isEntered = cubit.state.text !== text;
        if (!isEntered && list.options.length > 0)
            list.choose(Math.max(list.highlightedIndex, 0));
    }

    hint: qsTr("Search contact")
    showSearchIcon: width >= 200 // the hint needs the space
    announcement: list.highlightedText
    onContactNameChanged: {
        if (contactName === "")
            return;
        text = contactName;
        cubit.startContactFilterSearch(contactName); // the Down key shows other contacts with this name
    }
    onEdited: typed => search(typed)
    onCleared: search("")
    onSubmitted: enter()
    editor.onIsInUseChanged: {
        if (!editor.isInUse)
            list.isOpen = false;
    }

    Connections {
        target: root.cubit

        function onStateChanged() {
            const isCurrent = root.cubit.state.text === root.text;
            if (isCurrent && root.contactName === "" && list.options.length > 0)
                root.contactSuggested(list.options[0].interlocutor);
            if (root.isEntered)
                root.enter();
        }
    }

    Keys.onDownPressed: list.highlight(1)
    Keys.onUpPressed: list.highlight(-1)

    AutocompleteBox {
        id: list

        options: root.cubit.state.contacts
        textOf: contact => contact.name
        maxVisibleRows: 3
        width: Math.max(root.width, 340) // wide enough to tell similar names apart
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
