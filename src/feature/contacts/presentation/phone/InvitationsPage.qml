pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Contacts
import Orvo.Ui

// The unanswered invitations, on a phone. Closes after the last answer.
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
        Layout.minimumHeight: 1 // a layout with a height of 0 doesn't set the width of its items

        Repeater {
            model: root.cubit.rows

            InvitationRow {
                width: invitations.width
            }
        }
    }
}
