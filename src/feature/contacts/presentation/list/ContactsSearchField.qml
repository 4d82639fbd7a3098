import QtQuick

import Orvo.Contacts
import Orvo.Ui

// Searches the contact tree below it. Enter opens a chat with the first found contact. While people
// are being chosen, Enter moves the focus to the tree, as the down key does.
SearchField {
    id: root

    required property ContactsViewCubit cubit

    signal treeFocusRequested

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
            treeFocusRequested(); // the contact can be ticked there
        else
            cubit.openFirstHit();
    }

    Keys.onDownPressed: {
        cubit.searchContacts(editor.text);
        treeFocusRequested();
    }
}
