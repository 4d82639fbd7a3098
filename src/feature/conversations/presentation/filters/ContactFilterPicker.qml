pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Conversations
import Orvo.Ui

// A field that finds a contact while a name is typed. An edit drops the choice.
SearchField {
    id: root

    property ConversationFilterCubit cubit: ConversationFilterCubit {}
    property string contactName // of the chosen one

    property bool isEntered: false // before the contacts of this name were found

    signal contactChosen(var contact)
    signal contactMeant(var contact) // the first of this name, as long as none is chosen
    signal contactDropped

    function search(typed: string) {
        text = typed;
        isEntered = false;
        contactDropped();
        cubit.startContactFilterSearch(typed);
        list.isOpen = true;
    }

    function enter() {
        isEntered = cubit.state.text !== text;
        if (!isEntered && list.options.length > 0)
            list.choose(Math.max(list.highlightedIndex, 0));
    }

    hint: qsTr("Search contact")
    showSearchIcon: width >= 200 // the hint needs the room
    announcement: list.highlightedText
    onContactNameChanged: {
        if (contactName === "")
            return;
        text = contactName;
        cubit.startContactFilterSearch(contactName); // Down offers others of this name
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
                root.contactMeant(list.options[0].interlocutor);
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
        width: Math.max(root.width, 340) // names that begin alike are told apart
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
