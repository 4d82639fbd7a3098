pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Participants
import Orvo.Ui

// Who takes part in a group conversation or a call. Arrow keys lead through them; Enter and Delete
// do what the button of a row does.
KeyboardList {
    id: root

    signal removalRequested(participantRow participant)

    objectName: "participants"
    rowHeight: 92
    spacing: 1

    Accessible.role: Accessible.List

    AppScrollBar.vertical: AppScrollBar {}

    delegate: ParticipantView {
        required property int index

        width: root.width - 12
        height: root.rowHeight
        focusShown: root.focusShown
        dividerShown: index + 1 < root.count
        onRemovalRequested: root.removalRequested(item)
    }
}
