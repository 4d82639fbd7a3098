import QtQuick
import QtQuick.Layouts

import Orvo.Contacts
import Orvo.Ui

// The header of a chat on a phone.
InterlocutorHeader {
    id: root

    spacing: 0

    RowLayout {
        spacing: 8
        Layout.margins: 8

        TapTargetIconButton {
            icon: IconAssets.back_mobile
            text: qsTr("Back")
            action: () => AppNavigator.closeRequested(root)
        }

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
            size: 36
        }

        ColumnLayout {
            spacing: 4

            // Not a layout, which would shrink a title of hundreds of names to almost nothing.
            Row {
                id: heading

                readonly property real maxTitleWidth: width - spacing - (root.interlocutor.isConference ? count : presence).width

                spacing: 8
                Layout.fillWidth: true

                AppText {
                    width: Math.min(Math.ceil(implicitWidth), heading.maxTitleWidth)
                    text: root.title
                    style: AppTextStyles.bold16
                    wrapMode: Text.Wrap
                    maximumLineCount: 2
                    elide: Text.ElideRight
                    Accessible.role: Accessible.Heading
                }

                AppText {
                    id: count

                    visible: root.interlocutor.isConference
                    text: "(" + Math.max(1, root.members.state) + ")"
                    style: AppTextStyles.regular16.withColor(AppTheme.darkGrey)
                }

                UserStatusIcon {
                    id: presence

                    y: (AppTextStyles.bold16.lineHeight - height) / 2
                    visible: !root.interlocutor.isConference
                    interlocutorId: root.interlocutor.id
                    isConference: root.interlocutor.isConference
                }
            }

            TextChip {
                visible: text !== ""
                text: root.relation.state.profession
                Layout.maximumWidth: parent.width
            }
        }

        ChatOptionsMenu {
            interlocutor: root.interlocutor
            title: root.title
            relation: root.relation
            onProfileRequested: root.openProfile()
        }
    }

    AppText {
        visible: text !== ""
        text: presence.cubit.state.description.replace(/\s+/g, " ")
        style: AppTextStyles.regular14
        opacity: 0.75
        wrapMode: Text.Wrap
        maximumLineCount: 4
        elide: Text.ElideRight
        Layout.fillWidth: true
        Layout.leftMargin: 24
        Layout.rightMargin: 24
        Layout.bottomMargin: 12
    }
}
