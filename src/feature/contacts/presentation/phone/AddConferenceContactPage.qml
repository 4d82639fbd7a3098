import QtQuick
import QtQuick.Layouts

import Orvo.Contacts
import Orvo.Ui

// Adds a group conversation to the contacts, under a name that the user chooses, on a phone.
ScrolledPage {
    id: root

    required property interlocutor interlocutor

    title: qsTr("Add conversation to contacts")
    backAction: form.isDone ? null : () => AppNavigator.leaveRequested(root)

    actions: TapTargetIconButton {
        visible: form.isDone
        icon: IconAssets.close_medium
        text: qsTr("Close")
        action: () => AppNavigator.closeRequested(root)
    }

    AddConferenceContactForm {
        id: form

        interlocutor: root.interlocutor
        hasButton: false
        Layout.fillWidth: true
    }

    ending: LazyView {
        active: !form.isDone
        view: form.answer
    }
}
