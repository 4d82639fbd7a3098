pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Contacts
import Orvo.Ui

// The invitations that wait for an answer, on a phone. It closes with the last one.
ScrolledPage {
    id: root

    property InvitationsListCubit cubit: InvitationsListCubit {}
    readonly property bool isEmpty: cubit.state === 0

    title: qsTr("Invitations")
    titleDetail: "(" + cubit.state + ")"
    onIsEmptyChanged: {
        if (isEmpty)
            AppNavigator.closeRequested(root);
    }

    Column {
        id: invitations

        spacing: 12
        Layout.fillWidth: true
        Layout.minimumHeight: 1 // a layout without any height gives no width either

        Repeater {
            model: root.cubit.rows

            InvitationRow {
                width: invitations.width
            }
        }
    }
}
