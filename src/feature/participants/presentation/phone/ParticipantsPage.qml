pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Participants
import Orvo.Ui

// The participants of a group conversation or a call, on a phone. A swipe removes a participant.
PageScaffold {
    id: root

    required property string title
    required property ParticipantsCubit cubit

    signal removalRequested(participantRow participant)

    flickable: list

    header: PhonePageHeader {
        title: root.title
        titleDetail: "(" + Math.max(1, list.count) + ")"
    }

    Item {
        ParticipantsList {
            id: list

            anchors.fill: parent
            focus: true
            rowHeight: 64
            model: root.cubit.rows
            Accessible.name: root.title

            delegate: SwipeToRemove {
                id: swipe

                required property participantRow item
                required property int index

                width: list.width
                height: list.rowHeight
                canRemove: item.removal !== ParticipantRemovalKind.None
                onRemovalRequested: root.removalRequested(item)
                Keys.forwardTo: [participant]

                ParticipantView {
                    id: participant

                    item: swipe.item
                    isCurrent: swipe.activeFocus
                    focusShown: list.focusShown
                    dividerShown: swipe.index + 1 < list.count
                    onRemovalRequested: swipe.removalRequested()
                }
            }
        }
    }
}
