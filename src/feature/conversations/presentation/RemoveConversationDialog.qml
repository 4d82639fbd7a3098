import QtQuick

import Orvo.Conversations
import Orvo.Ui

AppDialog {
    id: root

    required property interlocutor interlocutor

    readonly property RemoveConversationDialogCubit cubit: RemoveConversationDialogCubit {
        onRemoved: AppNavigator.closeRequested(root)
    }

    leftPadding: AppTheme.isMobilePlatform ? 24 : 32 // 32 would wrap the buttons' texts
    topPadding: 40
    rightPadding: leftPadding
    bottomPadding: 40
    spacing: 24
    answerSpacing: 12
    title: qsTr("Remove conversation")
    text: qsTr("Are you sure you want to delete the whole conversation?\nThis action is irreversible!")
    error: cubit.state.hasFailed ? qsTr("Something went wrong, try again.") : ""

    PrimaryButton {
        text: qsTr("No")
        focus: true
        action: () => AppNavigator.closeRequested(root)
    }

    PrimaryButton {
        text: qsTr("Yes, remove")
        variant: AppTheme.dangerButton
        loading: root.cubit.state.isProcessing
        action: () => root.cubit.removeConversationAndHistory(root.interlocutor)
    }
}
