import QtQuick
import QtQuick.Layouts

import Orvo.Contacts
import Orvo.Ui

// Selects people for a new group conversation, on a phone. Closing the page cancels the selection.
// The page closes when the conversation is created.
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
    isFieldFocused: false // the on-screen keyboard would cover half of the contacts
    onCanBeginChanged: Qt.callLater(begin)
    Component.onCompleted: begin()

    bar: RowLayout {
        spacing: 8

        ChosenContactsChip {
            count: root.state.chosenCount
            text: qsTr("Deselect all")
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
