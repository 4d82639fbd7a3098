pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Templates as T

import Orvo.Participants
import Orvo.Ui

// Asks before it removes a participant from a group conversation. Opens over the list of
// participants.
DialogPopup {
    id: root

    required property interlocutor group
    required property string ownName

    property participantRow participant
    property bool isGroupLeft: false
    property bool isBusy: false // a pending removal can't be cancelled

    signal groupLeft

    function ask(participant) {
        root.participant = participant;
        open();
    }

    parent: T.Overlay.overlay
    closePolicy: isBusy ? T.Popup.NoAutoClose : T.Popup.CloseOnEscape | T.Popup.CloseOnPressOutside
    onClosed: {
        if (isGroupLeft)
            groupLeft();
    }

    contentItem: LazyView {
        active: root.visible
        view: RemoveParticipantConfirmDialog {
            group: root.group
            participant: root.participant
            ownName: root.ownName
            closeAction: isBusy ? null : () => root.close()
            onIsBusyChanged: root.isBusy = isBusy
            onDone: root.isGroupLeft = kind !== ParticipantRemovalKind.UserAdminRemoveParticipant
        }
    }
}
