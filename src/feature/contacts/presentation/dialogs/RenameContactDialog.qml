import QtQuick.Layouts

import Orvo.Contacts
import Orvo.Ui

// Renames a person or a group conversation on the user's contact list.
TitledDialog {
    id: root

    required property interlocutor interlocutor
    required property string currentName

    implicitWidth: 556
    title: qsTr("Rename")
    subject: currentName

    RenameContactForm {
        interlocutor: root.interlocutor
        currentName: root.currentName
        onDone: root.focusCloseButton()
        Layout.fillWidth: true
    }
}
