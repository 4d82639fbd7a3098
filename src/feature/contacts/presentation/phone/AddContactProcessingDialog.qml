import QtQuick
import QtQuick.Layouts

import Orvo.Contacts
import Orvo.Ui

// Adds a person to the contacts, from a chat or profile on a phone. Stays open only after a
// failure.
TitledDialog {
    id: root

    required property string contactId

    property ContactDialogCubit cubit: ContactDialogCubit {}
    readonly property bool isDone: cubit.state.isDone

    title: qsTr("Add user to your contacts")
    spacing: 24
    onIsDoneChanged: AppNavigator.closeRequested(root)
    Component.onCompleted: cubit.addContact(contactId)

    PageLoader {
        visible: root.cubit.state.isBusy
        Layout.alignment: Qt.AlignHCenter
    }

    InlineErrorMessage {
        visible: root.cubit.state.status === DialogActionStatus.Error
        text: qsTr("Failed to add user")
        Layout.fillWidth: true
    }
}
