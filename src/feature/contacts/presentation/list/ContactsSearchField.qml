import QtQuick

import Orvo.Contacts
import Orvo.Ui

// Searches the contact tree below it. Enter opens the chat with the first one found; while people are
// chosen, it leads down to them, as the arrow does.
SearchField {
    id: root

    required property ContactsViewCubit cubit

    signal leftDownwards

    function clearSearch() {
        text = "";
        clear();
    }

    readonly property Connections search: Connections {
        target: root.cubit

        function onSearched() {
            root.announcement = root.cubit.firstHitName();
        }
    }

    hint: qsTr("Search Contact")
    onEdited: text => cubit.addSearchText(text)
    onCleared: cubit.searchContacts("")
    onSubmitted: text => {
        cubit.searchContacts(text);
        if (cubit.state.isChoosing)
            leftDownwards(); // to be ticked
        else
            cubit.openFirstHit();
    }

    Keys.onDownPressed: {
        cubit.searchContacts(editor.text);
        leftDownwards();
    }
}
