import Orvo.Ui

// Tells why nobody can be added to a group now.
InfoDialog {
    title: qsTr("Add user\nto group")
}
