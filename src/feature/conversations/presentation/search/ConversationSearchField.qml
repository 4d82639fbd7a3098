import Orvo.Conversations
import Orvo.Ui

// The field for the text to search for in messages.
SearchField {
    required property ConversationSearchCubit cubit

    hint: qsTr("Search conversation")
    text: cubit.state.searchText
    showSearchIcon: false
    editor.onActiveFocusChanged: {
        if (editor.activeFocus)
            cubit.requestInitIndexThrottled();
    }
    onEdited: text => cubit.onConversationSearchTextChanged(text)
    onCleared: cubit.onConversationSearchTextChanged("")
}
