import QtQuick.Layouts

import Orvo.Contacts
import Orvo.Ui

// Adds a group conversation to the contacts, under a name that the user chooses.
TitledDialog {
    id: root

    required property interlocutor interlocutor

    implicitWidth: 556
    title: qsTr("Conversation Name")

    AddConferenceContactForm {
        interlocutor: root.interlocutor
        onDone: root.focusCloseButton()
        Layout.fillWidth: true
    }
}
