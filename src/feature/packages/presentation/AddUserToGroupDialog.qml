import Orvo.Ui

// Says why no user can be added to a group at the moment.
InfoDialog {
    title: qsTr("Add user\nto group")
}
