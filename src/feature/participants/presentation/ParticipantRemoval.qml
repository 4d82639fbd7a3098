pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Templates as T

import Orvo.Participants
import Orvo.Ui

// Asks whether somebody shall leave a group conversation, over the list of its members.
DialogPopup {
    id: root

    required property var group
    required property string ownName

    property participantRow participant
    property bool isGroupLeft: false
    property bool isBusy: false // what is under way can't be taken back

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
