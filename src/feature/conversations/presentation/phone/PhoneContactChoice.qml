import QtQuick

import Orvo.Conversations
import Orvo.Ui

// Opens the page for choosing the filter's contact, and can clear the chosen one.
Item {
    id: root

    required property ConversationFilterPanelCubit cubit

    readonly property string contactName: cubit.state.contactName

    implicitHeight: field.implicitHeight

    FieldButton {
        id: field

        width: parent.width
        rightPadding: root.contactName ? 16 + removal.width : 16
        text: root.contactName
        hint: qsTr("Search contact")
        icon: root.contactName ? "" : IconAssets.search
        action: () => {
            const cubit = root.cubit;
            AppNavigator.pushRequested("selectContactFilter", {
                contactName: root.contactName,
                choose: contact => cubit?.chooseFilterContact(contact)
            });
        }
        Accessible.name: hint
        Accessible.description: root.contactName
    }

    TapTargetIconButton {
        id: removal

        anchors.right: parent.right
        visible: root.contactName !== ""
        icon: IconAssets.close_mini
        size: 16
        text: qsTr("Remove")
        action: () => root.cubit.clearFilterContact()
    }
}
