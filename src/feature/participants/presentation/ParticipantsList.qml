pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Participants
import Orvo.Ui

// The participants of a group conversation or a call. The arrow keys move between rows, and Enter
// and Delete act like a row's removal button.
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
