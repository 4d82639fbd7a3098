import QtQuick
import QtQuick.Layouts

import Orvo.Contacts
import Orvo.Ui

// Keeps a group conversation among the contacts, under a name that the user chooses, on a phone.
ScrolledPage {
    id: root

    required property var interlocutor

    title: qsTr("Add conversation to contacts")

    AddConferenceContactForm {
        interlocutor: root.interlocutor
        Layout.fillWidth: true
    }
}
