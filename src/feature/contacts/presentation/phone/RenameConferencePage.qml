import QtQuick
import QtQuick.Layouts

import Orvo.Contacts
import Orvo.Ui

// `RenameContactDialog` for a phone.
ScrolledPage {
    id: root

    required property interlocutor interlocutor
    required property string currentName

    title: qsTr("Rename")

    actions: TapTargetIconButton {
        visible: form.isDone
        icon: IconAssets.close_medium
        text: qsTr("Close")
        action: () => AppNavigator.closeRequested(root)
    }

    RenameContactForm {
        id: form

        interlocutor: root.interlocutor
        currentName: root.currentName
        hasButton: false
        Layout.fillWidth: true
    }

    ending: LazyView {
        active: !form.isDone
        view: form.answer
    }
}
