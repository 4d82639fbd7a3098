pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Contacts
import Orvo.Ui

// The unanswered invitations. Closes after the last answer.
TitledDialog {
    id: root

    property InvitationsListCubit cubit: InvitationsListCubit {}
    readonly property bool isEmpty: cubit.state === 0

    implicitWidth: Math.min(906, Window.width - 64)
    padding: 32
    spacing: 16
    title: qsTr("Invitations")
    titleDetail: "(" + cubit.state + ")"
    onIsEmptyChanged: {
        if (isEmpty)
            AppNavigator.closeRequested(root);
    }

    Item {
        Layout.fillWidth: true
        Layout.preferredHeight: Math.min(area.contentHeight, root.Window.height * 0.8 - 130)

        ScrollArea {
            id: area

            anchors.fill: parent

            content: Column {
                Repeater {
                    model: root.cubit.rows

                    InvitationRow {
                        width: area.width
                    }
                }
            }
        }

        TitleShadow {
            padding: root.padding
            active: area.contentY > 2
        }
    }
}
