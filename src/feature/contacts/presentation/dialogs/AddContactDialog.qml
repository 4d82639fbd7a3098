import QtQuick

import Orvo.Contacts

// Adds the person with a number.
ContactFieldDialog {
    title: qsTr("Add user\nto your contacts")
    note: qsTr("The user will receive a contact invitation")
    label: qsTr("QV number")
    inputFormatter: text => text.replace(/[^0-9]/g, "")
    button: qsTr("Add")
    successText: qsTr("User successfully added")
    errorText: cubit.state.isAlreadyListed ? qsTr("The contact already exists") : qsTr("Failed to add user")
    onSubmitted: text => cubit.addContact(text)
}
