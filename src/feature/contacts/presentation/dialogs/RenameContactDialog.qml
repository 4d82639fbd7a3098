import QtQuick.Layouts

import Orvo.Contacts
import Orvo.Ui

// Changes the name under which the user keeps a person or a group conversation.
TitledDialog {
    id: root

    required property var interlocutor
    required property string currentName

    implicitWidth: 556
    title: qsTr("Rename")

    ContactFieldForm {
        label: root.interlocutor.isConference ? qsTr("Group Conversation Name") : qsTr("Contact Name")
        text: root.currentName
        maximumLength: 40
        isComplete: text => text !== root.currentName && text.trim().length >= 3
        button: qsTr("Change")
        successText: qsTr("Name has been successfully changed")
        errorText: qsTr("Failed to change the name")
        onSubmitted: text => cubit.renameContact(root.interlocutor, text)
        onDone: root.focusCloseButton()
        Layout.fillWidth: true
    }
}
