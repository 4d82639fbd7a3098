import QtQuick
import QtQuick.Layouts

import Orvo.Contacts
import Orvo.Ui

// Adds a person to the contacts by number.
TitledDialog {
    id: root

    title: qsTr("Add user\nto your contacts")
    spacing: 24

    ContactFieldForm {
        note: AppTheme.isMobilePlatform ? "" : qsTr("The user will receive a contact invitation")
        label: qsTr("QV number")
        inputFormatter: text => text.replace(/[^0-9]/g, "")
        inputMethodHints: Qt.ImhDigitsOnly
        button: qsTr("Add")
        successText: qsTr("User successfully added")
        errorText: cubit.state.isAlreadyListed ? qsTr("The contact already exists") : qsTr("Failed to add user")
        onSubmitted: text => cubit.addContact(text)
        onDone: root.focusCloseButton()
        Layout.fillWidth: true
    }
}
