pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Templates as T

import Orvo.Participants
import Orvo.Ui

// The members of a group conversation. Here they leave it, and its administrator removes them.
ParticipantsDialog {
    id: root

    required property var interlocutor

    title: qsTr("Participants")
    cubit: GroupParticipantsCubit {
        Component.onCompleted: start(root.interlocutor)
    }
    onRemovalRequested: participant => {
        confirmation.participant = participant;
        confirmation.open();
    }

    DialogPopup {
        id: confirmation

        property participantRow participant
        property bool isGroupLeft: false
        property bool isBusy: false // what is under way can't be taken back

        parent: T.Overlay.overlay
        closePolicy: isBusy ? T.Popup.NoAutoClose : T.Popup.CloseOnEscape | T.Popup.CloseOnPressOutside
        onClosed: {
            if (isGroupLeft)
                AppNavigator.closeRequested(root);
        }

        contentItem: LazyView {
            active: confirmation.visible
            view: RemoveParticipantConfirmDialog {
                group: root.interlocutor
                participant: confirmation.participant
                ownName: root.cubit.state
                closeAction: isBusy ? null : () => confirmation.close()
                onIsBusyChanged: confirmation.isBusy = isBusy
                onDone: confirmation.isGroupLeft = kind !== ParticipantRemovalKind.UserAdminRemoveParticipant
            }
        }
    }
}
