import Orvo.Contacts
import Orvo.Ui

// Adds a group conversation to the contacts, under a name that the user chooses.
ContactFieldForm {
    required property interlocutor interlocutor

    label: qsTr("Group Conversation Name")
    maxLength: 80
    isComplete: text => text.trim().length >= 3
    button: qsTr("Add")
    successText: qsTr("The group has been successfully added to contacts")
    errorText: qsTr("Failed to add the group to contacts")
    onSubmitted: text => cubit.addConferenceContact(text, interlocutor.id)
}
