import Orvo.Contacts
import Orvo.Ui

// Renames a person or a group conversation on the user's contact list.
ContactFieldForm {
    required property interlocutor interlocutor
    required property string currentName

    label: interlocutor.isConference ? qsTr("Group Conversation Name") : qsTr("Contact Name")
    text: currentName
    maxLength: Math.max(40, currentName.length) // a longer current name isn't cut
    isComplete: text => text !== currentName && text.trim().length >= 3
    button: qsTr("Change")
    successText: qsTr("Name has been successfully changed")
    errorText: qsTr("Failed to change the name")
    onSubmitted: text => cubit.renameContact(interlocutor, text)
}
