import QtQuick
import QtQuick.Layouts

import Orvo.Participants
import Orvo.Ui

// The participants of a group conversation or a call.
TitledDialog {
    id: root

    required property ParticipantsCubit cubit

    signal removalRequested(participantRow participant)

    implicitWidth: Math.min(906, Window.width - 64)
    padding: 32
    spacing: 16
    titleDetail: "(" + list.count + ")"

    Item {
        Layout.fillWidth: true
        Layout.preferredHeight: Math.min(list.contentHeight, root.Window.height * 0.8 - 130)

        ParticipantsList {
            id: list

            anchors.fill: parent
            focus: true
            model: root.cubit.rows
            onRemovalRequested: participant => root.removalRequested(participant)
            Accessible.name: root.title
        }

        TitleShadow {
            padding: root.padding
            active: list.contentY - list.originY > 2
        }
    }
}
