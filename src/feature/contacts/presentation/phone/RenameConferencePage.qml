import QtQuick.Layouts

import Orvo.Contacts
import Orvo.Ui

// The same as `RenameContactDialog`, on a phone.
ScrolledPage {
    id: root

    required property var interlocutor
    required property string currentName

    title: qsTr("Rename")

    RenameContactForm {
        interlocutor: root.interlocutor
        currentName: root.currentName
        Layout.fillWidth: true
    }
}
