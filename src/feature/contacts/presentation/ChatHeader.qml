pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Contacts
import Orvo.Ui

// The header of a chat: its person or group conversation, with the available actions.
InterlocutorHeader {
    id: root

    RowLayout {
        Layout.leftMargin: 24
        Layout.rightMargin: 24
        Layout.topMargin: 16

        KitBackButton {
            text: qsTr("Back to chat list")
            action: () => AppNavigator.goRequested("/conversations", undefined)
        }

        Item {
            implicitHeight: 32
            Layout.fillWidth: true
        }

        LazyView {
            active: !root.interlocutor.isConference
            view: ContactRelationButton {
                cubit: root.relation
                duration: 200
            }
        }
    }

    RowLayout {
        spacing: 16
        Layout.leftMargin: 24
        Layout.rightMargin: 24
        Layout.bottomMargin: 12

        KitTapArea {
            visible: !root.interlocutor.isConference
            text: qsTr("View full profile")
            action: () => root.openProfile()

            contentItem: UserAvatar {
                interlocutorId: root.interlocutor.id
                isConference: root.interlocutor.isConference
                size: UserAvatarSize.big
            }
        }

        ConferenceStatusIcon {
            visible: root.interlocutor.isConference
            size: 20
        }

        ColumnLayout {
            spacing: 0
            Layout.fillWidth: true
            Layout.maximumWidth: Number.POSITIVE_INFINITY

            RowLayout {
                spacing: 8

                AppText {
                    text: root.title
                    style: AppTextStyles.bold16
                    wrapMode: Text.Wrap
                    maximumLineCount: 2
                    elide: Text.ElideRight
                    Layout.fillWidth: true
                    Layout.maximumWidth: Math.ceil(implicitWidth)
                    Accessible.role: Accessible.Heading
                }

                AppText {
                    visible: root.interlocutor.isConference
                    text: "(" + Math.max(1, root.members.state) + ")"
                    style: AppTextStyles.regular16.withColor(AppTheme.darkGrey)
                }

                UserStatusIcon {
                    id: presence

                    visible: !root.interlocutor.isConference
                    interlocutorId: root.interlocutor.id
                    isConference: root.interlocutor.isConference
                }

                AppText {
                    visible: text !== ""
                    text: root.relation.state.profession
                    style: AppTextStyles.regular14.withColor(AppTheme.darkGrey)
                    maximumLineCount: 1
                    elide: Text.ElideRight
                    Layout.fillWidth: true
                    Layout.preferredWidth: 0 // gets the space that the name leaves
                    Layout.maximumWidth: Math.ceil(implicitWidth)
                }

                TextChip {
                    visible: !root.interlocutor.isConference
                    text: "QV: " + root.interlocutor.id
                }
            }

            AppText {
                visible: text !== ""
                text: presence.cubit.state.description.replace(/\s+/g, " ")
                style: AppTextStyles.regular14
                opacity: 0.75
                wrapMode: Text.Wrap
                maximumLineCount: 2
                elide: Text.ElideRight
                Layout.fillWidth: true
            }
        }

        ChatOptionsMenu {
            interlocutor: root.interlocutor
            title: root.title
            relation: root.relation
            onProfileRequested: root.openProfile()
        }
    }
}
