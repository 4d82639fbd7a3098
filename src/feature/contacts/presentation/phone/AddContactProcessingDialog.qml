import QtQuick
import QtQuick.Layouts

import Orvo.Contacts
import Orvo.Ui

// Adds the person of a phone's chat or profile to the contacts, and stays only to tell of a failure.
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
