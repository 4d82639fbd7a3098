import QtQuick
import QtQuick.Layouts

import Orvo.Contacts
import Orvo.Ui

// Chooses people for a new group conversation on a phone. The choice ends with the page, and the page
// with the conversation.
ContactsSearchPage {
    id: root

    readonly property contactsViewState state: cubit.state
    readonly property bool canBegin: !state.isLoading && !state.isChoosing

    readonly property Connections ending: Connections {
        target: root.cubit

        function onChatOpened() {
            AppNavigator.closeRequested(root);
        }

        function onGroupListed() {
            AppNavigator.closeRequested(root);
        }

        function onGroupCreationFailed() {
            AppNavigator.pushRequested("showMeetingErrorDialog", {
                message: qsTr("Something went wrong, try again."),
                title: qsTr("New Group Chat")
            });
        }
    }

    function begin() {
        if (canBegin)
            cubit.toggleGroupChatSelection();
    }

    title: qsTr("Group Chat")
    isTreeShown: true
    isFieldFocused: false // its keyboard would cover half of them
    onCanBeginChanged: Qt.callLater(begin)
    Component.onCompleted: begin()

    bar: RowLayout {
        spacing: 8

        ChosenContactsChip {
            count: root.state.chosenCount
            text: qsTr("Choose nobody")
            action: count > 0 ? () => root.cubit.clearGroupChatSelection() : null
            Layout.fillWidth: true
            Layout.preferredWidth: 1
        }

        NewGroupChatButton {
            isChoosing: true
            loading: root.state.isCreating
            enabled: root.state.chosenCount > 0
            action: () => root.cubit.confirmGroupChatSelection()
            Layout.fillWidth: true
            Layout.preferredWidth: 1
        }
    }
}
