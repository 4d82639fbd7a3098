pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Ui

// Avatars and presence icons in every size and state, for the catalogue of controls.
Column {
    id: root

    readonly property var sizes: [UserAvatarSize.small, UserAvatarSize.medium, UserAvatarSize.big, UserAvatarSize.large, UserAvatarSize.huge, UserAvatarSize.maxi]
    readonly property var people: ["Anna", "Łukasz", "Zofia", "Marek", "Ewa"]

    component Caption: AppText {
        style: AppTextStyles.semiBold13
        color: AppTheme.greyText
    }

    spacing: 12

    Caption {
        text: "ClippedPicture"
    }
    Repeater {
        model: ["Anna", "łukasz", "😀 Ola", ""]

        Row {
            id: row

            required property string modelData

            spacing: 12

            Repeater {
                model: root.sizes

                ClippedPicture {
                    required property real modelData

                    anchors.verticalCenter: parent.verticalCenter
                    size: modelData
                    displayName: row.modelData
                }
            }
        }
    }

    Caption {
        text: "GroupAvatar"
    }
    Row {
        spacing: 24

        Repeater {
            model: 5

            GroupAvatar {
                required property int index

                size: UserAvatarSize.maxi
                members: root.people.slice(0, index + 1)
            }
        }
    }

    Caption {
        text: "AvatarWithStatus, UserStatusIcon, ConferenceStatusIcon, ConferenceAvatarIcon"
    }
    Row {
        spacing: 12

        AvatarWithStatus {
            interlocutorId: "Anna"
            status: 0
        }
        UserStatusIcon {
            interlocutorId: "Anna"
        }
        ConferenceStatusIcon {}
        ConferenceAvatarIcon {}
    }

    Caption {
        text: "PresenceStatusIcon"
    }
    Row {
        spacing: 12

        Repeater {
            model: PresenceLooks.icons.length

            PresenceStatusIcon {
                required property int index

                status: index
            }
        }
    }
}
