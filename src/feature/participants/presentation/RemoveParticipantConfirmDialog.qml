import QtQuick
import QtQuick.Layouts

import Orvo.Participants
import Orvo.Ui

// Asks before it removes a participant or closes a group conversation, then shows the result.
TitledDialog {
    id: root

    required property interlocutor group
    required property participantRow participant
    required property string ownName

    property RemoveParticipantCubit cubit: RemoveParticipantCubit {}
    readonly property int kind: participant.removal
    readonly property bool isBusy: cubit.state === DialogActionStatus.Processing
    readonly property bool isDone: cubit.state === DialogActionStatus.Successful
    readonly property bool hasFailed: cubit.state === DialogActionStatus.Error
    readonly property var texts: {
        switch (kind) {
        case ParticipantRemovalKind.UserAdminRemoveGroup:
            return [qsTr("Close group"), qsTr("Are you sure you want to end the conversation in the entire group?"), qsTr("Group has been closed.")];
        case ParticipantRemovalKind.UserAdminRemoveParticipant:
            return [qsTr("Remove participant from group"), qsTr("Are you sure you want to remove this participant from the group?"), qsTr("Participant has been removed from group.")];
        default:
            return [qsTr("Leaving the group"), qsTr("Do you want to leave the group and stop receiving messages?"), qsTr("The user has left the group.")];
        }
    }

    signal done

    implicitWidth: isDone || hasFailed ? 538 : 672
    title: texts[0]
    subject: kind === ParticipantRemovalKind.UserAdminRemoveParticipant ? participant.name : ""
    onIsDoneChanged: done()

    AppText {
        visible: question.visible
        text: root.texts[1]
        style: AppTheme.dialogTexts.bodyStyle
        wrapMode: Text.Wrap
        Layout.fillWidth: true
    }

    RowLayout {
        id: question

        visible: !root.isDone && !root.hasFailed
        spacing: 16
        onVisibleChanged: Qt.callLater(root.focusCloseButton)

        PrimaryButton {
            text: qsTr("Yes, remove")
            variant: AppTheme.dangerButton
            loading: root.isBusy
            action: () => root.cubit.removeGroupParticipant(root.group, root.kind, root.participant.number, root.ownName)
            Layout.fillWidth: true
            Layout.preferredWidth: 1
        }

        SecondaryButton {
            focus: true
            text: qsTr("No")
            action: root.closeAction
            Layout.fillWidth: true
            Layout.fillHeight: true // the other button's text may need two lines
            Layout.preferredWidth: 1
        }
    }

    SnackbarView {
        visible: root.isDone
        message.text: root.texts[2]
        message.kind: QVSnackbarMessageType.Success
        message.icon: IconAssets.checkmark_with_background
        Layout.fillWidth: true
    }

    InlineErrorMessage {
        visible: root.hasFailed
        text: qsTr("An error occurred while removing the user.\nYou have probably been removed from the group or group is closed.")
        Layout.fillWidth: true
    }
}
