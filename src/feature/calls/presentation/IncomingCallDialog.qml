pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts
import QtQuick.Templates as T

import Orvo.Calls
import Orvo.Ui

// Shows an incoming call, over any page.
DialogPopup {
    id: root

    property IncomingCallCubit cubit: IncomingCallCubit {}
    readonly property incomingCallState call: cubit.state
    readonly property bool isPhone: AppTheme.isMobilePlatform
    readonly property int peopleCount: call.callers.length + (isPhone ? 1 : 0) // phones count the user, too

    isRequested: false
    visible: call.isShown
    closePolicy: T.Popup.CloseOnEscape
    onClosed: {
        if (call.isShown)
            cubit.closeIncomingCall();
    }

    contentItem: TitledDialog {
        implicitWidth: 541
        title: qsTr("Incoming call")
        // If this were set earlier, screen readers would announce two dialogs.
        subject: root.visible ? caller.text : ""
        isAnnounced: true
        hasCloseButton: !root.isPhone
        closeAction: () => root.cubit.closeIncomingCall()

        // Narrow phones have no space for the name beside the picture.
        GridLayout {
            columns: root.isPhone && root.availableSize.width < 480 ? 1 : 2
            columnSpacing: 24
            rowSpacing: 16

            GroupAvatar {
                members: root.call.callers
                size: root.isPhone ? UserAvatarSize.huge : UserAvatarSize.maxi
            }

            ColumnLayout {
                spacing: 4

                RowLayout {
                    spacing: 8

                    AppText {
                        id: caller

                        readonly property UserAvatarCubit names: UserAvatarCubit {
                            readonly property interlocutor source: root.call.interlocutor

                            onSourceChanged: loadInterlocutorAvatar(source.id, source.isConference)
                        }

                        style: AppTextStyles.bold18
                        text: names.state.displayName || root.call.interlocutor.id
                        maximumLineCount: 1
                        elide: Text.ElideRight
                        Layout.fillWidth: true
                        Layout.maximumWidth: Math.ceil(implicitWidth)
                    }

                    AppText {
                        visible: root.call.interlocutor.isConference && root.call.callers.length > 0
                        style: AppTextStyles.regular18.withColor(AppTheme.darkGrey)
                        text: "(" + root.peopleCount + ")"
                    }
                }

                AppText {
                    style: AppTheme.dialogTexts.bodyStyle
                    text: root.call.callers.length === 1 ? qsTr("invites you to a video call") : qsTr("invite you to a video call")
                    wrapMode: Text.Wrap
                    maximumLineCount: 4
                    elide: Text.ElideRight
                    Layout.fillWidth: true
                }
            }
        }

        InlineErrorMessage {
            visible: root.call.hasFailed
            text: qsTr("Failed to join the call, it may have already ended.")
            Layout.fillWidth: true
        }

        RowLayout {
            spacing: 16

            PrimaryButton {
                text: qsTr("Decline")
                variant: AppTheme.dangerButton
                isToggle: true // a double click must not also decline a waiting call
                action: () => root.cubit.declineIncomingCall()
                Layout.fillWidth: true
                Layout.preferredWidth: 1
            }

            PrimaryButton {
                text: qsTr("Join")
                variant: AppTheme.successButton
                loading: root.call.isJoining
                action: () => root.cubit.acceptIncomingCall()
                Layout.fillWidth: true
                Layout.preferredWidth: 1
            }
        }

        AppText {
            visible: root.call.isInOtherCall
            style: AppTextStyles.regular14.withColor(AppTheme.red)
            text: qsTr("By joining the conversation, you will automatically leave the current call.")
            wrapMode: Text.Wrap
            horizontalAlignment: root.isPhone ? Text.AlignHCenter : Text.AlignLeft
            Layout.fillWidth: true
        }
    }
}
